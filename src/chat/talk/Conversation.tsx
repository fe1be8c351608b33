import {useEffect, useEffectEvent, useState} from 'react'
import {useLogin} from '../../hostpage/hooks'
import {ChatImages} from '../images'
import {sendPicked, type Source} from '../media'
import type {ImSessionRecord} from '../records'
import {useChat, useRoom} from '../room'
import {Talk, type TalkProps} from './Talk'

/** The dialog as it is by now: a partner who comes back while it is open has a new session. */
export function useDialog(opened: ImSessionRecord): ImSessionRecord {
  const {keyOfDialog} = useRoom().chat.profile
  const key = keyOfDialog(opened)
  return useChat(({open}) => (open && keyOfDialog(open) === key ? open : opened))
}

type Props = Omit<TalkProps, 'send' | 'tools'> & {
  /** beside pictures, camera and files */
  tools?: TalkProps['tools']
}

/** A talk with one of several partners. `dialog` is as it was opened. */
export function Conversation({dialog: opened, tools = [], ...talk}: Props) {
  const {chat} = useRoom()
  const dialog = useDialog(opened)

  const [screen] = useState(() => ({}))
  useLogin(() => chat.enter(dialog, screen))
  const leave = useEffectEvent(() => chat.leave(opened, screen))
  useEffect(() => () => leave(), [])

  function pick(source: Source): void {
    if (chat.canSend(dialog)) void sendPicked(chat, source, dialog)
    else chat.explain(dialog)
  }

  const {pic, camera, file} = ChatImages.MorePanel
  return (
    <Talk
      {...talk}
      dialog={dialog}
      send={content => chat.say('text', dialog, {content})}
      tools={[
        {name: '图片', icon: pic, act: () => pick('pictures')},
        {name: '拍照', icon: camera, act: () => pick('camera')},
        {name: '文件', icon: file, act: () => pick('files')},
        ...tools,
      ]}
    />
  )
}
