import {ChatImages} from '../../chat/images'
import {TopBar} from '../../chat/parts/TopBar'
import {useChat, useRoom} from '../../chat/room'
import {Conversation, useDialog} from '../../chat/talk/Conversation'
import {useBack} from '../../hostpage/hooks'
import {useConfirm} from '../../ui/overlays/drawers'
import {AgentMessage} from './AgentMessage'
import {useAgentNavigation, useAgentParams} from './navigation'

/** A conversation with a customer. */
export function ChatRoom() {
  const {chat} = useRoom()
  const {dialog: opened, ended} = useAgentParams<'ChatRoom'>()
  const dialog = useDialog(opened)
  const {keyOfDialog} = chat.profile
  // The customer may have come back since.
  const isServed = useChat(({dialogs}) => dialogs.some(row => keyOfDialog(row) === keyOfDialog(opened)))
  const navigation = useAgentNavigation()
  const back = useBack()
  const confirm = useConfirm()

  async function order(kind: 'invitation' | 'end', question: string): Promise<void> {
    if ((await confirm(question)) && !chat.order(kind, dialog)) chat.explain(dialog)
  }

  const {evaluate, end, archive} = ChatImages.MorePanel
  return (
    <Conversation
      dialog={opened}
      head={<TopBar title={dialog.fname ?? ''} about={dialog.channelName} tellsState back={back} />}
      draw={(message, writeAnew) => <AgentMessage message={message} dialog={dialog} writeAnew={writeAnew} />}
      tools={[
        {name: '发送评价', icon: evaluate, act: () => void order('invitation', '确定发送评价邀请？')},
        {name: '结束会话', icon: end, act: () => void order('end', '确定结束该会话？')},
        {name: '业务归档', icon: archive, act: () => navigation.navigate('BusinessArchive', {dialog})},
      ]}
      isClosed={ended && !isServed}
    />
  )
}
