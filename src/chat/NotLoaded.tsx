import {Pressable} from 'react-native'
import {useLoginAgain} from '../hostpage/page'
import {Nothing} from './Nothing'
import {useRoom} from './room'

type Props = {text?: string; again?: () => void}

/** In place of what couldn't be loaded. A tap asks for it once more, and logs in first where that has failed too. */
export function NotLoaded({text = '加载失败', again}: Props) {
  const {chat} = useRoom()
  const logInAgain = useLoginAgain()
  const ask = again ?? (() => void chat.refresh())
  return (
    <Pressable accessibilityRole="button" onPress={() => (chat.me.userId ? ask() : logInAgain())}>
      <Nothing text={text} detail="点击重试" />
    </Pressable>
  )
}
