import {Failure, granted, type Answer} from '../../http/envelope'
import {peopleIn} from '../../people/person'
import {isRecord, recordsOf, textOf, wordOf} from '../../text/json'
import {ApprovalApi} from '../api'
import {approver, asText} from '../picked'
import {ApprovalSessionStore} from '../session'
import {buttonsIn} from './buttons'
import {contentOf, detailIn, postOf} from './content'
import {decided} from './decided'
import type {Action, Engine, Given, Task} from './engine'
import {olderTimeline} from './timeline'

const me = () => ApprovalSessionStore.userInfo
const myself = () => JSON.stringify([{userId: me().staffId, userName: me().userName}])

/** This business line needs no signature, whatever the approval says. */
const unsignedLine = 'Pellacor'

type Completion = Parameters<typeof ApprovalApi.completeTaskApp>[0]

const agree = ({processId, taskId}: Omit<Task, 'orgId'>, given?: Partial<Completion>): Promise<Answer> =>
  ApprovalApi.completeTaskApp({
    comment: '',
    userId: me().staffId,
    imageMapList: [],
    ccUserId: '',
    signatureMap: null,
    taskList: [{processId, taskId}],
    ...given,
  })

const add =
  (insertDirection: -1 | 1) =>
  (task: Task, {reason, people, mode}: Given): Promise<Answer> =>
    ApprovalApi.insertNode({
      insertDirection,
      comment: reason,
      processId: task.processId,
      taskId: task.taskId,
      userId: me().staffId,
      userName: me().userName,
      bpmnModelProperties: {
        activateType: mode === 'all' ? 2 : 3,
        approvals: people.map(person => approver(person, task.orgId)),
      },
    })

const deeds: Record<Action, (task: Task, given: Given) => Promise<Answer>> = {
  agree: (task, {reason, files, people, signature}) =>
    agree(task, {comment: reason, imageMapList: files, ccUserId: asText(people), signatureMap: signature ?? null}),
  refuse: ({processId, taskId}, {reason, files}) =>
    ApprovalApi.refused({comment: reason, userId: myself(), processId, taskId, type: 1, mapList: files}),
  transfer({processId, taskId}, {reason, files, people}) {
    const extendData = {uId: me().staffId, uName: me().userName}
    return ApprovalApi.transferTask({comment: reason, extendData, mapList: files, processId, taskId, userId: asText(people)})
  },
  repeal: ({processId}, {reason, files}) =>
    ApprovalApi.cancelProcess({comment: reason, mapList: files, processId, userId: myself()}),
  recall: ({processId, taskId}, {reason}) => ApprovalApi.recallTask({comment: reason, processId, taskId, userId: me().staffId}),
  addBefore: add(-1),
  addAfter: add(1),
  sendBack: ({processId, taskId}, {reason, target}) =>
    ApprovalApi.relatedMeProcess({activityId: target, comment: reason, processId, taskId, userId: myself(), type: 2}),
}

const ask = (procInstId: string) => ApprovalApi.getTempDetailsInfo({procInstId})

export const olderEngine: Engine = {
  name: 'older',
  ask,

  async read(processId, tell) {
    const readFlow = async () => {
      const asked = {processInstanceId: processId, userId: me().staffId}
      const {data} = await ApprovalApi.getHistoryNodesV2(asked)
      // A signature too many does no harm.
      if (!isRecord(data)) return tell({signs: true})
      const {signs, ...timeline} = olderTimeline(data)
      tell({timeline, signs, morePage: textOf(data.h5FormUrl)})
    }
    const form = detailIn(ask(processId))
    const flow = readFlow()
    const allowed = ApprovalApi.getButtons({processId, userId: me().staffId})
    const detail = async () => {
      const data = await form
      tell({content: contentOf(data, data.templateName, data.procInstId), post: postOf(data.userBaseInfo)})
      const reply = await allowed
      // Only the flow says whether agreeing needs a signature.
      await flow
      if (!reply.done) return tell({unsure: new Failure(reply)})
      const buttons = buttonsIn(reply.data, {agreesLast: true})
      const pinned = buttons.some(({name, properties}) => name === 'pin' && Number(properties.isSign) !== 0)
      tell({buttons, pinned})
    }
    const informed = async () => {
      const reply = await ApprovalApi.getHistoryCc({processInstanceId: processId})
      const people = recordsOf(reply.data).map(({ccUserId, ccUserName, userName}) => ({
        id: wordOf(ccUserId),
        name: textOf(ccUserName) || textOf(userName),
      }))
      tell({informed: people})
    }
    const favourite = async () => {
      const reply = await ApprovalApi.getCollect({processId})
      tell({favourite: reply.data === true})
    }
    await Promise.all([flow, detail(), informed(), favourite()])
  },

  async prepare(action, _processId, taskId) {
    if (action !== 'agree') return {orgId: '', signs: false}
    return {orgId: '', signs: Boolean((await granted(ApprovalApi.getByTask({taskId}))).data)}
  },

  act: (action, task, given) => deeds[action](task, given),

  async agreeTo({processInstanceId: processId, taskId, isManual, businessKey}) {
    if (isManual && businessKey !== unsignedLine) return 'signature'
    return (await decided('agree', {processId, taskId}, agree({processId, taskId}))).done ? 'agreed' : 'stopped'
  },

  async targets(processId) {
    const asked = {processInstanceId: processId, userId: me().staffId}
    const reply = await granted(ApprovalApi.processInstanceRejectHistory(asked))
    return recordsOf(reply.data).map(node => ({
      id: wordOf(node.activityId),
      name: textOf(node.activityName),
      people: recordsOf(node.approvals).map(one => textOf(one.assigneeUserName)),
    }))
  },

  participants: async processId => peopleIn('staff', (await granted(ApprovalApi.queryProcessParticipants({processId}))).data),
}
