import {settled} from '../http/settled'
import {createLock} from '../tasks/lock'
import type {Core} from './core'
import type {DialogList} from './dialogList'
import {amend} from './messages'
import {ImMessageType as Type, type ImMessageRecord, type ImSessionRecord} from './records'
import type {Talks} from './talks'

/** What the user takes back of his own. */
export function createRecalls({profile, me, calls}: Core, {change}: Talks, list: DialogList) {
  const running = createLock()

  /** Whoever takes a message back is told of it by the answer alone. */
  async function isTakenBack(dialog: ImSessionRecord, flowId: string): Promise<boolean> {
    const {data} = await calls.history({dialog, me})
    return data?.some(held => held.flowId === flowId && held.type === Type.WITHDRAWAL_MESSAGE) ?? false
  }

  return {
    /** Takes an own message back, or says why it stays. */
    recall: (dialog: ImSessionRecord, {flowId, type}: ImMessageRecord): Promise<void> =>
      running.run(flowId, async () => {
        const reply = await settled(calls.recall({mid: flowId}), () => isTakenBack(dialog, flowId))
        if (!reply.done) return profile.toast(reply.message)
        const body = JSON.stringify({content: '你撤回了一条消息'})
        const isText = type === Type.NORMAL_MESSAGE
        change(profile.keyOfDialog(dialog), held =>
          amend(held, {flowId, type: Type.WITHDRAWAL_MESSAGE, ftype: profile.ftype, body, isText}),
        )
        // The list may still show its words.
        void list.load(true)
      }),

    /** the words of a recalled message, to be written anew */
    contentOf: calls.content,
  }
}
