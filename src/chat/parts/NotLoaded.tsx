import {useLoginAgain} from '../../hostpage/hooks'
import {Pressable} from '../../ui/Press'
import {Text} from '../../ui/Text'
import {ChatImages} from '../images'
import {useRoom} from '../room'
import {Nothing} from './Nothing'

type Props = {text?: string; again?: () => void}

/** In place of what couldn't be loaded. A tap asks for it once more, and logs in first where that has failed too. */
export function NotLoaded({text = '加载失败', again}: Props) {
  const {chat, look} = useRoom()
  const logInAgain = useLoginAgain()
  const ask = again ?? (() => void chat.refresh())
  return (
    <Pressable onPress={() => (chat.me.userId ? ask() : logInAgain())}>
      <Nothing picture={ChatImages.EmptyState.failed} text={text} detail={<Text style={{color: look.accent}}>点击重试</Text>} />
    </Pressable>
  )
}
