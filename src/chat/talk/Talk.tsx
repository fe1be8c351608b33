import {useRef, useState, type ReactElement, type ReactNode} from 'react'
import {Keyboard, StyleSheet, View} from 'react-native'
import {useBack} from '../../hostpage/hooks'
import {Blank} from '../../ui/Blank'
import {colours} from '../../ui/colours'
import {AboveKeyboard} from '../../ui/keyboard'
import {useOverlays} from '../../ui/overlays/overlays'
import {NotLoaded} from '../parts/NotLoaded'
import type {ImMessageRecord, ImSessionRecord} from '../records'
import {useChat, useRoom} from '../room'
import {ChatList, type ChatListHandle} from './ChatList'
import {Composer, type Panel, type Tool} from './Composer'

export type TalkProps = {
  dialog: ImSessionRecord
  /** title bar, and whatever stands fast under it */
  head: ReactNode
  draw: (message: ImMessageRecord, writeAnew: (text: string) => void) => ReactElement
  /** false when a text can't go out: then it stays where it was written */
  send: (text: string) => boolean
  tools: readonly Tool[]
  /** what stands in place of the tools */
  instead?: ReactNode
  /** nothing more can be written */
  isClosed?: boolean
  fromTop?: boolean
  /** blanks around a text don't count, and a text of blanks isn't sent */
  trims?: boolean
  /** as the list of messages takes them */
  hint?: string
  endText?: string
  /** what stands in place of the messages */
  blank?: ReactNode
  /** stands between the messages and the input */
  between?: ReactNode
}

/** A talk as the user sees it: its messages, and where he answers. */
export function Talk({dialog, head, draw, send, isClosed, trims, blank, between, tools, instead, ...looks}: TalkProps) {
  const {chat} = useRoom()
  const overlays = useOverlays()
  const login = useChat(({list}) => (chat.me.userId ? 'in' : list === 'lost' ? 'failed' : 'waiting'))
  const nothing = {in: blank, failed: <NotLoaded small />, waiting: <Blank waits />}[login]
  const text = useChat(({drafts}) => drafts[chat.profile.keyOfDialog(dialog)] ?? '')
  const [panel, setPanel] = useState<Panel>()
  const list = useRef<ChatListHandle>(null)
  const cursorRef = useRef(Infinity)
  // As the phone does with its keyboard, the key closes the panel first.
  useBack(way => {
    if (way !== 'key' || !panel) return true
    setPanel(undefined)
    return false
  })

  function writeAnew(words: string): void {
    chat.writeAnew(dialog, words)
    cursorRef.current = Infinity
  }

  function sendText(): void {
    const words = trims ? text.trim() : text
    if (!words) overlays.toast('输入框不能为空')
    else if (send(words)) chat.draft(dialog, '')
    else chat.explain(dialog)
  }

  return (
    <AboveKeyboard style={styles.page}>
      {head}
      <View style={styles.list}>
        {nothing ?? (
          <ChatList
            {...looks}
            ref={list}
            dialog={dialog}
            draw={message => draw(message, writeAnew)}
            onTouch={() => {
              Keyboard.dismiss()
              setPanel(undefined)
            }}
          />
        )}
      </View>
      <View style={styles.between}>{between}</View>
      {!isClosed && (
        <Composer
          text={text}
          cursorRef={cursorRef}
          change={now => chat.draft(dialog, now)}
          send={sendText}
          onUse={() => list.current?.toNewest()}
          tools={tools}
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
  // Above a keyboard a long text needs its room.
  between: {flexShrink: 1, overflow: 'hidden'},
})
