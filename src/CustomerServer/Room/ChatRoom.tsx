import {useEffect, useState} from 'react'
import {Keyboard, StyleSheet, View} from 'react-native'
import {ChatList} from '../../chat/ChatList'
import {Composer, type Panel} from '../../chat/Composer'
import {ChatImages} from '../../chat/images'
import {sendPicked, type Source} from '../../chat/media'
import {useChat, useMessages, useRoom} from '../../chat/room'
import {TopBar} from '../../chat/TopBar'
import {useBack, useLogin} from '../../hostpage/page'
import {useConfirm} from '../../ui/drawers'
import {AboveKeyboard} from '../../ui/keyboard'
import {useAgentNavigation, useAgentParams} from '../navigation'
import {AgentMessage} from './AgentMessage'

/** A conversation with a customer. */
export function ChatRoom() {
  const {chat} = useRoom()
  const {dialog: opened, ended} = useAgentParams<'ChatRoom'>()
  const navigation = useAgentNavigation()
  const back = useBack()
  const confirm = useConfirm()
  const [panel, setPanel] = useState<Panel>()

  const key = chat.profile.keyOfDialog(opened)
  // A customer who comes back while the room is open has a new session.
  const dialog = useChat(({open}) => (open && chat.profile.keyOfDialog(open) === key ? open : opened))
  const text = useChat(({drafts}) => drafts[key] ?? '')
  const messages = useMessages(dialog)

  useLogin(() => chat.enter(opened))
  useEffect(() => () => chat.leave(), [chat])

  function send(): void {
    if (chat.say('text', dialog, {content: text})) chat.draft(dialog, '')
    else chat.profile.toast('未连接')
  }

  function pick(source: Source): void {
    if (chat.isUp()) void sendPicked(chat, source, () => dialog)
    else chat.profile.toast('未连接')
  }

  async function order(kind: 'invitation' | 'end', question: string): Promise<void> {
    if ((await confirm(question)) && !chat.order(kind, dialog)) chat.profile.toast('未连接')
  }

  const {pic, camera, file, evaluate, end, archive} = ChatImages.MorePanel
  const tools = [
    {name: '图片', icon: pic, act: () => pick('pictures')},
    {name: '拍照', icon: camera, act: () => pick('camera')},
    {name: '文件', icon: file, act: () => pick('files')},
    {name: '发送评价', icon: evaluate, act: () => void order('invitation', '确定发送评价邀请？')},
    {name: '结束会话', icon: end, act: () => void order('end', '确定结束该会话？')},
    {name: '业务归档', icon: archive, act: () => navigation.navigate('BusinessArchive', {dialog})},
  ]

  return (
    <AboveKeyboard style={styles.page}>
      <TopBar title={dialog.fname ?? ''} about={dialog.channelName} tellsState back={back} />
      <View style={styles.list}>
        <ChatList
          messages={messages}
          history={chat.historyOf(opened)}
          draw={message => (
            <AgentMessage message={message} dialog={dialog} writeAnew={content => chat.draft(dialog, content)} />
          )}
          onTouch={() => {
            Keyboard.dismiss()
            setPanel(undefined)
          }}
        />
      </View>
      {!ended && (
        <Composer
          text={text}
          change={now => chat.draft(dialog, now)}
          send={send}
          placeholder="请输入您的问题"
          tools={tools}
          panel={panel}
          setPanel={setPanel}
        />
      )}
    </AboveKeyboard>
  )
}

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: '#F6F7F9'},
  list: {flex: 1},
})
