import {createLock} from '../tasks/lock'
import {amend} from './messages'
import type {Chat, Core} from './profile'
import {ImMessageType as Type, type ImMessageRecord, type ImSessionRecord} from './records'

/** What the user takes back of his own. `gone` hears that a message is. */
export function createRecalls({profile, calls}: Core, change: Chat['change'], gone: () => void) {
  const running = createLock()
  return {
    /** Takes an own message back, or says why it stays. */
    recall: (dialog: ImSessionRecord, {flowId, type}: ImMessageRecord): Promise<void> =>
      running.run(flowId, async () => {
        const reply = await calls.recall({mid: flowId})
        if (!reply.done) return profile.toast(reply.message)
        const body = JSON.stringify({content: '你撤回了一条消息'})
        const isText = type === Type.NORMAL_MESSAGE
        change(profile.keyOfDialog(dialog), list =>
          amend(list, {flowId, type: Type.WITHDRAWAL_MESSAGE, ftype: profile.ftype, body, isText}),
        )
        gone()
      }),

    /** the words of a recalled message, to be written anew */
    contentOf: calls.content,
  }
}
