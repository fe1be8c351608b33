import {useLoginAgain} from '../../hostpage/hooks'
import {Blank} from '../../ui/Blank'
import {useChat, useRoom} from '../room'

type Props = {text?: string; again?: () => void; small?: boolean}

/** In place of what couldn't be loaded. It is asked for once more, after a login where that has failed too. */
export function NotLoaded({text, again, small}: Props) {
  const {chat} = useRoom()
  const why = useChat(now => now.why)
  const logInAgain = useLoginAgain()
  const ask = again ?? (() => void chat.refresh())
  return <Blank small={small} failed={text || why || true} again={() => (chat.me.userId ? ask() : logInAgain())} />
}
