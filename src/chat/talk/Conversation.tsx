import {useEffect, useEffectEvent, useRef, useState, type ReactElement, type ReactNode} from 'react'
import {Keyboard, StyleSheet, View} from 'react-native'
import {useLogin} from '../../hostpage/hooks'
import {colours} from '../../ui/colours'
import {AboveKeyboard} from '../../ui/keyboard'
import {useOverlays} from '../../ui/overlays/overlays'
import {ChatImages} from '../images'
import {sendPicked, type Source} from '../media'
import type {ImMessageRecord, ImSessionRecord} from '../records'
import {useChat, useMessages, useRoom} from '../room'
import {ChatList, type ChatListHandle} from './ChatList'
import {Composer, type Panel, type Tool} from './Composer'

/** The dialog as it is by now: a partner who comes back while it is open has a new session. */
export function useDialog(opened: ImSessionRecord): ImSessionRecord {
  const {keyOfDialog} = useRoom().chat.profile
  const key = keyOfDialog(opened)
  return useChat(({open}) => (open && keyOfDialog(open) === key ? open : opened))
}

type Props = {
  /** as it was opened */
  dialog: ImSessionRecord
  /** title bar, and whatever stands fast under it */
  head: ReactNode
  draw: (message: ImMessageRecord, writeAnew: (text: string) => void) => ReactElement
  /** beside pictures, camera and files */
  tools?: readonly Tool[]
  /** what stands in place of the tools */
  instead?: ReactNode
  /** nothing more can be written */
  isClosed?: boolean
  fromTop?: boolean
  /** blanks around a text don't count, and a text of blanks isn't sent */
  trims?: boolean
}

/** A dialog's messages, and where the user answers. */
export function Conversation({dialog: opened, head, draw, tools = [], instead, isClosed, fromTop, trims}: Props) {
  const {chat} = useRoom()
  const overlays = useOverlays()
  const dialog = useDialog(opened)
  const messages = useMessages(dialog)
  const key = chat.profile.keyOfDialog(opened)
  const text = useChat(({drafts}) => drafts[key] ?? '')
  const [panel, setPanel] = useState<Panel>()
  const list = useRef<ChatListHandle>(null)

  const [screen] = useState(() => ({}))
  useLogin(() => chat.enter(dialog, screen))
  const leave = useEffectEvent(() => chat.leave(opened, screen))
  useEffect(() => () => leave(), [])

  function send(): void {
    const content = trims ? text.trim() : text
    if (!content) overlays.toast('输入框不能为空')
    else if (chat.say('text', dialog, {content})) chat.draft(dialog, '')
    else chat.explain(dialog)
  }

  function pick(source: Source): void {
    if (chat.canSend(dialog)) void sendPicked(chat, source, () => dialog)
    else chat.explain(dialog)
  }

  const {pic, camera, file} = ChatImages.MorePanel
  return (
    <AboveKeyboard style={styles.page}>
      {head}
      <View style={styles.list}>
        <ChatList
          ref={list}
          messages={messages}
          history={chat.historyOf(opened)}
          draw={message => draw(message, content => chat.writeAnew(dialog, content))}
          fromTop={fromTop}
          onTouch={() => {
            Keyboard.dismiss()
            setPanel(undefined)
          }}
        />
      </View>
      {!isClosed && (
        <Composer
          text={text}
          change={now => chat.draft(dialog, now)}
          send={send}
          placeholder="请输入您的问题"
          onUse={() => list.current?.toNewest()}
          tools={[
            {name: '图片', icon: pic, act: () => pick('pictures')},
            {name: '拍照', icon: camera, act: () => pick('camera')},
            {name: '文件', icon: file, act: () => pick('files')},
            ...tools,
          ]}
          instead={instead}
          panel={panel}
          setPanel={setPanel}
        />
      )}
    </AboveKeyboard>
  )
}

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: colours.screen},
  list: {flex: 1},
})
