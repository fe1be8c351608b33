import {Failure, granted, type Answer} from '../../http/envelope'
import {peopleIn} from '../../people/person'
import {recordOf, recordsOf, textOf, wordOf} from '../../text/json'
import {overlays} from '../../ui/overlays/overlays'
import {ApprovalApi} from '../api'
import {askMemberships, asMember, asUser} from '../operator'
import {approver, informed, successor} from '../picked'
import type {ApprovalOperator} from '../records'
import {buttonsIn, type Button} from './buttons'
import {contentOf, detailIn, postOf} from './content'
import {decided} from './decided'
import type {Action, Engine, Given} from './engine'
import {newerTimeline} from './timeline'

const ask = (processId: string) => ApprovalApi.bpmnDetail({processId, operator: asUser()})

/** What can be done with a copy, for which this engine sends no buttons. */
const copyButtons: Button[] = [
  {name: 'markUnread', taskId: '', properties: {}},
  {name: 'pin', taskId: '', properties: {}},
]

/** As whom the user acts on an approval, and what they can do. */
async function rightsOn(processId: string, orgId: string | null | undefined) {
  const members = orgId ? await askMemberships(orgId) : undefined
  const operator = asMember(members?.data?.[0])
  if (members?.done === false) return {operator, buttons: [], unsure: new Failure(members)}
  if (members?.data.length === 0) return {operator, buttons: []}
  const reply = await ApprovalApi.bpmnButton({operator, processId})
  if (!reply.done) return {operator, buttons: [], unsure: new Failure(reply)}
  const buttons = buttonsIn(reply.data, {agreesLast: false})
  return {operator, buttons: buttons.filter(({name}) => name !== 'markUnread' && name !== 'pin')}
}

type Body = {
  operator: ApprovalOperator
  flowEventEnum: string
  taskId: string
  processId: string
  approveOpinion: string
}

type Deed = {
  call: (body: Body) => Promise<Answer>
  event: string
  more: (given: Given, orgId: string) => object
}

const withFiles = (attachmentList: object[], ccUserList: object[] = []) => ({attachmentList, ccUserList})

const allInformed = ({people}: Given, orgId: string) => people.map(person => informed(person, orgId))

const added = ({people, mode}: Given, orgId: string) => ({
  properties: {activateType: mode === 'all' ? 2 : 3, approvals: people.map(person => approver(person, orgId))},
})

const deeds: Record<Action, Deed> = {
  agree: {
    call: ApprovalApi.bpmnAgree,
    event: 'AGREE',
    more: (given, orgId) => {
      const signature = given.signature ? [{...given.signature, signPic: true, description: null}] : []
      return withFiles([...given.files, ...signature], allInformed(given, orgId))
    },
  },
  refuse: {call: ApprovalApi.bpmnRefuse, event: 'REFUSE', more: ({files}) => withFiles(files)},
  transfer: {
    call: ApprovalApi.bpmnTransfer,
    event: 'TRANSFER',
    more: (given, orgId) => ({
      ...withFiles(given.files, allInformed(given, orgId)),
      transferOperator: given.people.map(person => successor(person, orgId))[0],
    }),
  },
  repeal: {call: ApprovalApi.bpmnRepeal, event: 'REPEAL', more: ({files}) => withFiles(files)},
  recall: {call: ApprovalApi.bpmnRecall, event: 'RECALL', more: () => withFiles([])},
  addBefore: {call: ApprovalApi.bpmnBefore, event: 'BEFORE', more: added},
  addAfter: {call: ApprovalApi.bpmnAfter, event: 'AFTER', more: added},
  sendBack: {
    call: ApprovalApi.bpmnOverRule,
    event: 'OVER_RULE',
    more: ({target}) => ({overRuleActivityId: target}),
  },
}

export const newerEngine: Engine = {
  name: 'newer',
  ask,

  async read(processId, tell) {
    const detail = await detailIn(ask(processId))
    const content = contentOf(detail, detail.processName, detail.processId)
    tell({
      content,
      timeline: newerTimeline(detail),
      morePage: textOf(detail.appMoreUrl),
      informed: recordsOf(detail.globalCcUserList).map(({ccStaffId, ccUserName}) => ({
        id: wordOf(ccStaffId),
        name: textOf(ccUserName),
      })),
      buttons: copyButtons,
      pinned: detail.top !== false,
    })

    const post = async () => {
      const applicant = {compId: detail.companyId, userId: detail.applyUserId}
      const reply = await ApprovalApi.getByUserIdAndCompId(applicant)
      if (reply.data) tell({post: postOf(reply.data)})
    }
    const buttons = async () => {
      const {buttons: sent, unsure} = await rightsOn(processId, content.orgId)
      const signs = sent.some(({name, properties}) => name === 'agree' && properties.manual_sign)
      tell({buttons: [...sent, ...copyButtons], signs, unsure})
    }
    await Promise.all([post(), buttons()])
  },

  async prepare(action, processId, taskId) {
    const asked = action === 'agree' && granted(ApprovalApi.agreeButton({operator: asUser(), processId, taskId}))
    const [detail, reply] = await Promise.all([detailIn(ask(processId)), asked])
    return {orgId: wordOf(detail.orgId), signs: Boolean(reply && reply.data)}
  },

  async act(action, {processId, taskId, orgId}, given) {
    const {call, event, more} = deeds[action]
    const {staffId} = asUser()
    const members = orgId ? await askMemberships(orgId) : undefined
    const operator = asMember(members?.data?.[0])
    // Nobody acts for the user before them, nor as nobody where the line has lost who they are there.
    if (members?.lost || operator.staffId !== staffId) return {done: false, code: 0, message: '', data: undefined}
    const body = {operator, flowEventEnum: event, taskId, processId, approveOpinion: given.reason}
    return call({...body, ...more(given, orgId)})
  },

  async agreeTo({processInstanceId: processId, taskId, orgId}) {
    const asked = JSON.stringify(asUser())
    const {operator, buttons, unsure} = await rightsOn(processId, orgId)
    const button = buttons.find(({name}) => name === 'agree')
    if (!button) {
      // The row goes from the list, as if the user had agreed.
      if (!unsure) overlays.toast('当前无法同意该审批')
      return 'stopped'
    }
    if (button.properties.manual_sign) return 'signature'
    // Whoever has logged in meanwhile didn't agree to anything.
    if (asked !== JSON.stringify(asUser())) return 'stopped'
    const sending = ApprovalApi.bpmnAgree({operator, flowEventEnum: deeds.agree.event, processId, taskId})
    return (await decided('agree', {processId, taskId}, sending)).done ? 'agreed' : 'stopped'
  },

  targets: async (_processId, known) =>
    recordsOf(known).map(node => {
      const people = recordsOf(recordOf(node.properties).approvals).map(one => textOf(one.assigneeUserName))
      return {id: wordOf(node.nodeId), name: textOf(node.name), people}
    }),

  participants: async processId => peopleIn('staff', (await granted(ApprovalApi.queryProcessParticipantsV3({processId}))).data),
}
