import {Failure, granted, type Answer} from '../../http/envelope'
import {eachOnce} from '../../people/choice'
import {peopleIn, type Person} from '../../people/person'
import {parseJson, recordOf, recordsOf, textOf, wordOf} from '../../text/json'
import {overlays} from '../../ui/overlays/overlays'
import {ApprovalApi} from '../api'
import {askMemberships, businessKey} from '../operator'
import type {ApprovalMember} from '../records'
import {ApprovalSessionStore} from '../session'
import {withApprovers, withDetails} from './approvers'
import {fieldsOf, restoredAnswers, type ApplicationField} from './fields'
import {flowOf, flowOfTree, type Flow} from './flow'
import {graphWithApprovers, type GraphNode} from './graph'
import type {FlowNode, Applicant, LinkedNode} from './records'
import {newerBody, olderBody, type Submission, type Purpose} from './requests'

export type ApplicationParams = {templateId: string; apprevalId: string; processId?: string}

/** Values that choose a branch, by the names that the engine gives them. */
export type Variables = Record<string, string>

/** A field that chooses a branch, known by its name or else by its caption. */
type Condition = {fieldName: string; caption: string; key: string}

/** The way that an approval takes, as the values given so far choose it. */
export type Way = {
  variables: Variables
  conditions: Condition[]
  flow: Flow
  /** the last node of a newer engine's flow, which nobody edits */
  end?: FlowNode
  /** older models are graphs: they are shown and sent on a web page, and can only be kept as drafts here */
  graph?: GraphNode[]
  copied: readonly Person[]
  tells: boolean
  showsPeople: boolean
  mayEdit: boolean
}

export type Opening = {
  title: string
  fields: ApplicationField[]
  answers: Record<string, unknown>
  /** the applicant's departments, when the model belongs to a virtual organisation; the way is that of the first one */
  memberships: readonly ApprovalMember[]
  way: Way
}

/** Both engines do the same, each by its own calls. They reject with the reason where the servers say nothing. */
export type ApplicationEngine = {
  /** whose nodes have one approver where several decide one after another */
  isOlder?: boolean
  open: () => Promise<Opening>
  load: (variables: Variables, member?: ApprovalMember) => Promise<Way>
  send: (submission: Submission, purpose: Purpose) => Promise<Answer>
}

type Data = Record<string, any>
type Reply = {done: boolean; data: Data}

async function answered(asked: Promise<Answer>): Promise<Reply> {
  const answer = await asked
  if (answer.lost) throw new Failure(answer)
  return {done: answer.done, data: answer.data ?? {}}
}

/** For what no form can do without. A refusal may bring nothing but its reason. */
async function needed(asked: Promise<Answer>): Promise<Reply> {
  const answer = await asked
  if (!answer.data) throw new Failure(answer)
  return {done: answer.done, data: answer.data}
}

const me = () => ApprovalSessionStore.userInfo

/** With branches to choose from, nobody is shown before a value has chosen one. */
const showsPeople = (done: boolean, {conditions}: Data, variables: Variables): boolean =>
  done && (recordsOf(conditions).length === 0 || Object.keys(variables).length > 0)

/** Whom a model informs. It may name somebody twice. */
const informed = async (people: Person[]) => eachOnce(await withDetails(people))

const conditionsIn = (list: unknown, key: string, caption: string): Condition[] =>
  recordsOf(list).map(condition => ({
    fieldName: textOf(condition.fieldName),
    caption: textOf(condition[caption]),
    key: textOf(condition[key]),
  }))

function newerEngineFor({templateId, apprevalId: modelId, processId}: ApplicationParams): ApplicationEngine {
  let operator: Applicant

  async function identify(): Promise<void> {
    const {companyId, staffId} = me()
    const {data} = await needed(ApprovalApi.findByOpenIdAndCompanyOpenIdToApprove({companyId}))
    operator = {
      businessKey,
      compId: data.companyId,
      compName: data.companyName,
      companyOpenId: data.companyOpenId,
      departmentName: data.departmentName,
      phoneNumber: data.phoneNumber,
      positionName: data.positionName,
      staffId,
      userId: data.userId,
      userName: data.userName,
      openId: data.openId,
    }
  }

  async function findMemberships({orgType, orgId}: Data): Promise<ApprovalMember[]> {
    if (orgType !== 'virtual') return []
    const found = await askMemberships(wordOf(orgId))
    // For a lost line there is another try, and no administrator.
    if (found.lost) throw new Failure(found)
    if (found.done && found.data.length > 0) return found.data
    const message = '查询成员信息失败，请联系管理员'
    overlays.toast(message)
    throw new Failure({message})
  }

  const ask = (runVarMap: Variables) => ApprovalApi.startBpmnInfo({operator, modelId, templateId, runVarMap, processId})

  async function wayOf({done, data}: Reply, variables: Variables, member?: ApprovalMember): Promise<Way> {
    const nodes = done ? (recordsOf(data.treeModelNodeList) as FlowNode[]) : []
    const ownFlow = nodes.map(({properties}) => properties?.customFlow).findLast(Boolean) ?? data.property?.customFlow
    const [flow, copied] = await Promise.all([
      withApprovers(flowOf(nodes.slice(0, -1)), member),
      informed(peopleIn(member ? 'member' : 'staff', data.globalCcUserList)),
    ])
    return {
      variables,
      conditions: conditionsIn(data.widgetConditionList, 'fieldName', 'titleVal'),
      flow,
      end: nodes.at(-1),
      copied,
      tells: data.synchronizeIm === 1,
      showsPeople: showsPeople(done, data, variables),
      mayEdit: ownFlow === 1,
    }
  }

  return {
    async open() {
      await identify()
      const reply = await needed(ask({}))
      const [template = {}] = recordsOf(reply.data.templateInfoList)
      const fields = fieldsOf(template.templateContent)
      const memberships = await findMemberships(reply.data)
      return {
        title: textOf(template.templateName),
        fields,
        answers: restoredAnswers(fields, reply.data.applyValuesList, reply.data.applyFilesList),
        memberships,
        way: await wayOf(reply, {}, memberships[0]),
      }
    },
    load: async (variables, member) => wayOf(await answered(ask(variables)), variables, member),
    async send(submission, purpose) {
      const body = newerBody(submission, operator, purpose)
      return (purpose === 'draft' ? ApprovalApi.saveDraftV3 : ApprovalApi.saveApplyTemplateV3)(body)
    },
  }
}

function olderEngineFor({templateId, apprevalId: modelId, processId}: ApplicationParams): ApplicationEngine {
  const role = ApprovalApi.findRoleByModelId({modelId})

  async function load(variables: Variables): Promise<Way> {
    const {staffId: userId} = me()
    const {done, data} = await answered(ApprovalApi.modelFrequentContacts({formId: templateId, modelId, userId, variables}))
    const isTree = data.custModelType === 1
    const copiedStaff = recordsOf(data.ccUsers).map(({ccUserId: id, ccUserName: userName}) => ({id, userName}))
    const [flow, graph, copied, editable] = await Promise.all([
      withApprovers(flowOfTree(isTree ? (data.bpmnModelNode as LinkedNode) : null)),
      isTree ? undefined : graphWithApprovers(data.modelNodes),
      informed(peopleIn('staff', copiedStaff)),
      role,
    ])
    return {
      variables,
      conditions: conditionsIn(data.conditions, 'paramKey', 'paramLabel'),
      flow,
      graph,
      copied,
      tells: data.synchronizeIm === 1,
      showsPeople: showsPeople(done, data, variables),
      mayEdit: recordOf(editable.data).customFlow === 1,
    }
  }

  /** Values and files of the approval that is applied for again, or of the draft. */
  async function given(): Promise<{values: unknown; files: unknown; hidesPeople?: boolean}> {
    if (processId) {
      const {data} = await answered(ApprovalApi.getTempDetailsInfo({procInstId: processId}))
      return {values: data.applyValuesList, files: data.applyFilesList}
    }
    const {done, data} = await answered(ApprovalApi.getDraft({templateId, modelId}))
    const values = recordsOf(data)
    const files = values.find(({type, fieldType}) => (type || fieldType) === 'upload')?.fieldValue
    return {values, files: Array.isArray(files) ? files : parseJson(files), hidesPeople: !done}
  }

  return {
    isOlder: true,
    async open() {
      const [way, {values, files, hidesPeople}, {data}] = await Promise.all([
        load({}),
        given(),
        needed(ApprovalApi.getTemplateById({templateId})),
      ])
      // What the user has emptied stays so, though the template fills it in.
      const known = recordsOf(values).map(({fieldName}) => fieldName)
      const fields = fieldsOf(data.templateContent).map(field =>
        known.includes(field.id) ? {...field, initial: undefined} : field,
      )
      return {
        title: textOf(data.templateName),
        fields,
        answers: restoredAnswers(fields, values, files),
        memberships: [],
        way: {...way, showsPeople: way.showsPeople && !hidesPeople},
      }
    },
    load,
    async send(submission, purpose) {
      const body = olderBody(submission, purpose)
      return (purpose === 'draft' ? ApprovalApi.saveDraft : ApprovalApi.saveApplyTemplateV2)(body)
    },
  }
}

/** The engine that runs a model. */
export async function applicationEngineFor(params: ApplicationParams): Promise<ApplicationEngine> {
  const {data} = await granted(ApprovalApi.getJudgeType({modelId: params.apprevalId}))
  return data === 'bpmn' ? newerEngineFor(params) : olderEngineFor(params)
}
