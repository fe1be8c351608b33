import {formOf} from '../approvals/forms.ts'
import {approvalsOf, kindNames} from '../approvals/processes.ts'
import type {Company} from '../company.ts'
import {projectDepartments} from '../directory/departments.ts'
import {memberOf, members, membersIn} from '../directory/organisation.ts'
import type {Person} from '../directory/people.ts'
import {staffOf} from '../directory/staff.ts'
import {Refusal, Reply, stateOf, type Asked, type Calls, type Service} from '../service.ts'
import {asTree, start, wayOf} from './models.ts'
import {templates, type Template, type Widget} from './templates.ts'

type Draft = {values: object[]; files: object[]}

const stateOfTemplates = stateOf(() => ({
  /** user id -> the ids of the templates that he keeps at hand */
  usual: new Map<string, string[]>(),
  drafts: new Map<string, Draft>(),
  /** template id -> further fields of its form */
  more: new Map<string, Widget[]>(),
}))

function templateBy(test: (template: Template) => boolean): Template {
  const template = templates.find(test)
  if (!template) throw new Refusal(10404, '模板不存在')
  return template
}
const byId = (id: unknown) => templateBy(template => template.id === id)
const byModel = (model: unknown) => templateBy(template => template.model === model)

const entryOf = (template: Template, origin: string) => ({
  templateId: template.id,
  templateName: template.name,
  templateImage: `${origin}/storage/templates/${template.icon}.png`,
  h5Url: template.page ? origin + template.page : '',
  custModelType: template.engine === 'graph' ? 0 : 1,
  apprevalId: template.model,
})

const draftKey = (user: Person, template: Template) => `${user.userId} ${template.id}`

/** What the form holds when it opens: the values of the old approval, or of the draft. */
function given({company, user, origin}: Asked, template: Template, processId: unknown): Draft | undefined {
  if (!processId) return stateOfTemplates(company).drafts.get(draftKey(user, template))
  const process = approvalsOf(company).processes.find(({id}) => id === processId)
  if (process?.applicant !== user) throw new Refusal(10404, '审批不存在')
  const {applyValuesList: values, applyFilesList: files} = formOf(process, kindNames[process.kind]!, origin)
  return {values, files}
}

const conditionsOf = ({decides = [], widgets}: Template) =>
  widgets.filter(({fieldName}) => decides.includes(fieldName)).map(({fieldName, titleVal}) => ({fieldName, titleVal}))

function keepDraft({company, user, body}: Asked, template: Template): Reply {
  stateOfTemplates(company).drafts.set(draftKey(user, template), {values: body.applyValuesList, files: body.applyFilesList})
  return new Reply({code: 10200, message: 'success', isSuccess: true, data: null})
}

/** An application that went out leaves no draft. */
function submit(asked: Asked, template: Template, nodes: [], copied: []): object {
  const {company, user, body} = asked
  const process = start(asked, {template, values: body.applyValuesList, files: body.applyFilesList, nodes, copied})
  stateOfTemplates(company).drafts.delete(draftKey(user, template))
  return {processId: process.id}
}

function chainIn(root: any): [] {
  const nodes = []
  for (let node = root; node; node = node.childNode) nodes.push(node)
  return nodes as []
}

function copiedTo({people}: Company, {copied}: Template, values: Record<string, string> = {}): Person[] {
  const names = copied?.(values) ?? []
  return people.filter(({userName}) => names.includes(userName))
}

/** The leader of somebody: who stands first in the same department, or the company's head. */
const leaderOf = ({people}: Company, staffId: unknown): Person | undefined => {
  const person = people.find(one => one.staffId === staffId)
  return people.find(one => one !== person && one.blocId === person?.blocId && one.department === person.department)
}

const page = (found: Person[], origin: string) => ({
  data: found.slice(0, 20).map(person => ({...staffOf(person, origin), staffId: person.staffId})),
  total: found.length,
})

const member = '/platform-structure/open/flow/admOrgMemberInfo'

const calls: Calls = {
  'GET /platform-structure/open/flow/admOrgInfo/findOrgByOpenId': () => [{virtualOrgId: 'org-7', orgName: '滨江新区项目部'}],

  'GET /template/template/queryApplyTemplates': ({company, user, query, origin}) => {
    const usual = stateOfTemplates(company).usual.get(user.userId) ?? ['template-0', 'template-1']
    const shown = templates.filter(({orgId}) => !orgId || query.orgId?.split(',').includes(orgId))
    const entries = (fits: (template: Template) => boolean) => shown.filter(fits).map(one => entryOf(one, origin))
    const groups = [...new Set(shown.map(({group}) => group))]
    return [
      {templateGroupName: '我常用的', templateList: usual.flatMap(id => entries(one => one.id === id))},
      ...groups.map(name => ({
        templateGroupName: name,
        templateList: entries(({id, group}) => group === name && !usual.includes(id)),
      })),
    ]
  },
  'POST /template/templateUsual/moveToUsualTemplate': ({company, user, body}) => {
    stateOfTemplates(company).usual.set(user.userId, body.templateIds)
  },

  'POST /act/engine/desktop/model/judge/type': ({body}) => (byModel(body.modelId).engine === 'newer' ? 'bpmn' : ''),
  'GET /platform-user-center/yqSysStaffInfo/findByOpenIdAndCompanyOpenIdToApprove': ({user, origin}) => {
    const {compName, ...record} = staffOf(user, origin)
    return {...record, companyName: compName, companyId: user.blocId, companyOpenId: 'org-open-1', openId: user.openId}
  },

  'POST /act/engine/desktop/model/start/bpmn/info': asked => {
    const {company, body, origin} = asked
    const template = byId(body.templateId)
    const old = given(asked, template, body.processId)
    const widgets = [...template.widgets, ...(stateOfTemplates(company).more.get(template.id) ?? [])]
    return {
      templateInfoList: [{templateName: template.name, templateContent: JSON.stringify(widgets)}],
      treeModelNodeList: wayOf(company, template, body.runVarMap ?? {}, true),
      widgetConditionList: conditionsOf(template),
      property: {customFlow: template.isFree ? 1 : 0},
      applyValuesList: old?.values ?? null,
      applyFilesList: old?.files ?? null,
      globalCcUserList: copiedTo(company, template, body.runVarMap).map(person => ({
        ccStaffId: person.staffId,
        ccUserId: person.userId,
        ccUserName: person.userName,
        avatar: person.avatar && origin + person.avatar,
      })),
      synchronizeIm: 1,
      orgType: template.orgId ? 'virtual' : 'entity',
      orgId: template.orgId ?? null,
    }
  },
  'POST /act/engine/desktop/model/start/save/draft': asked => keepDraft(asked, byId(asked.body.templateId)),
  'POST /act/engine/desktop/process/start/array': asked =>
    submit(asked, byId(asked.body.templateId), asked.body.treeModelNodeList, asked.body.globalCcUserList),

  'POST /workflow/model/getModelInfoV2': ({company, body}) => {
    const template = byModel(body.modelId)
    const nodes = wayOf(company, template, body.variables ?? {}, false)
    return {
      custModelType: 1,
      bpmnModelNode: asTree(nodes),
      conditions: conditionsOf(template).map(({fieldName, titleVal}) => ({fieldName, paramKey: fieldName, paramLabel: titleVal})),
      ccUsers: copiedTo(company, template, body.variables).map(({staffId, userName}) => ({
        ccUserId: staffId,
        ccUserName: userName,
      })),
      synchronizeIm: 0,
    }
  },
  'POST /workflow/modelExt/findRoleByModelId': ({query}) => ({customFlow: byModel(query.modelId).isFree ? 1 : 0}),
  'GET /template/template/getTemplateById': ({query}) => {
    const {name, widgets} = byId(query.templateId)
    return {templateName: name, templateContent: JSON.stringify(widgets)}
  },
  'GET /template/draft/getDraftApplyTemplate': asked => {
    const template = byId(asked.query.templateId)
    const draft = given(asked, template, undefined)
    return (draft?.values ?? []).map((value: any) =>
      value.fieldType === 'upload' ? {...value, type: 'upload', fieldValue: draft!.files} : {...value, type: value.fieldType},
    )
  },
  'POST /template/draft/saveProcessDraft': asked => keepDraft(asked, byId(asked.body.templateId)),
  'POST /template/template/saveApplyTemplateV2': asked => {
    const {body} = asked
    return submit(asked, byId(body.templateId), chainIn(JSON.parse(body.modelJson)), JSON.parse(body.ccUserIds))
  },

  'GET /user/yqSysStaffInfo/getLeaders/v1_1': ({company, query, origin}) => {
    const leader = leaderOf(company, query.staffId)
    return leader ? [staffOf(leader, origin)] : []
  },
  'GET /platform-user-center/yqSysStaffInfo/page': ({company, query, origin}) =>
    page(
      company.people.filter(({departmentId}) => departmentId === query.departmentId),
      origin,
    ),
  'GET /user/yqSysStaffInfo/pageByDeptType': ({company, query, origin}) =>
    page(
      company.people.filter(({position, departmentId}) => position === query.positionId || departmentId === query.departmentId),
      origin,
    ),
  'GET /platform-structure/qyzx/staff/pageByRoleIdAndDeptType': ({company, query, origin}) =>
    page(
      company.people.filter(({position}) => position === query.roleId),
      origin,
    ),

  [`GET ${member}/findLeadByOpenId`]: ({query, origin}) =>
    membersIn(query.departmentId ?? projectDepartments[0]!.id)
      .slice(0, Number(query.depth) || 1)
      .map(one => memberOf(one, origin)),
  [`GET ${member}/findMemberInfoByPositionId`]: ({query, origin}) =>
    members.map(one => memberOf(one, origin)).filter(({positionName}) => positionName === query.positionId),
}

export const applications: Service = {
  calls,
  acts: {
    /** A form of the newer engine gets further fields for texts. */
    lengthen(company, _person, {id, fields}) {
      const more = Array.from({length: fields}, (_, at) => ({
        type: 'text',
        fieldName: `more${at}`,
        titleVal: `补充说明${at + 1}`,
        required: false,
      }))
      stateOfTemplates(company).more.set(id, more)
    },
  },
}
