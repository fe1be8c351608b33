import {get, getJsonByToken, postFormByToken, postJsonByToken, type Api} from '../http/api'
import {contentIn, Failure, granted, type Answer} from '../http/envelope'
import {numberOf, recordOf, recordsOf, textOf, wordOf} from '../text/json'
import type {Company, Department, Questions} from './directory'
import {completeFrom, peopleIn, type Person} from './person'

/** What an answer holds. These services have further good codes; a refusal, which brings no data, rejects with the reason. */
function contentOf(reply: Answer): unknown {
  if (!reply.done && !reply.data) throw new Failure(reply)
  return contentIn(reply)
}

const companiesIn = (list: unknown, id: string, name: string): Company[] =>
  recordsOf(list)
    .map(record => ({
      companyId: wordOf(record[id]),
      departmentId: '',
      name: textOf(record[name]),
      logo: textOf(record.compLogo),
    }))
    .filter(({companyId}) => companyId !== '')

const departmentsIn = (list: unknown, companyId: string, id = 'id', name = 'departName'): Department[] =>
  recordsOf(list)
    .map(record => {
      const departmentId = wordOf(record[id])
      const total = numberOf(record.total)
      return {keys: [`department ${departmentId}`], companyId, departmentId, name: textOf(record[name]), total}
    })
    .filter(({departmentId}) => departmentId !== '')

type InLevel = {compId: string; departmentId: string; pageSize: number}
type Search = {pageNum: 1; pageSize: 999; keyword: string}

/** The company's directory, as approvals and reports ask it, each by a client of its own. */
export const staffCalls = {
  getCompEssentials: get('/user/yqSysUserInfo/getCompEssentials_v2'),
  frequentContacts: get('/workflow/frequentContacts/my-frequents'),
  getsYqSysStaffInfo: get<{ids: string}>('/user/yqSysStaffInfo/gets'),
  yqSysDepartmentInfo: get<{compId: string; parentId: string}>('/user/yqSysDepartmentInfo/getBy/v2'),
  pageNotInclude: get<InLevel & {isNotLeft: 1}>('/user/yqSysStaffInfo/pageNotInclude/v1_1'),
  yqSysStaffInfo: get<InLevel>('/user/yqSysStaffInfo/page'),
  staffSearch: get<Search>('/user/es/staffSearch/imSearch_v2'),
}

/** Servers refuse an address that is too long for them. So many ids fit into one, however long they are. */
const idsAtOnce = 100

/** What the directory knows of colleagues, however many they are. */
export async function staffByIds(
  {getsYqSysStaffInfo}: Pick<Api<typeof staffCalls>, 'getsYqSysStaffInfo'>,
  ids: readonly string[],
): Promise<Answer> {
  const starts = Array.from({length: Math.ceil(ids.length / idsAtOnce)}, (_, part) => part * idsAtOnce)
  const asked = starts.map(from => getsYqSysStaffInfo({ids: ids.slice(from, from + idsAtOnce).join(',')}))
  const answers = await Promise.all(asked)
  const refused = answers.find(({done, data}) => !done && !data)
  return refused ?? {...answers[0]!, data: answers.flatMap(answer => recordsOf(contentIn(answer)))}
}

/** `kind` says by which id people are told apart, which is also the one that their details are asked by. */
export function staffDirectory(api: Api<typeof staffCalls>, kind: 'staff' | 'reportStaff'): Questions {
  const idKind = kind === 'staff' ? 'staffId' : 'userId'

  async function details(people: readonly Person[]): Promise<Person[]> {
    const ids = people.map(person => person[idKind]).filter(Boolean)
    return ids.length > 0 ? peopleIn(kind, contentOf(await staffByIds(api, ids))) : []
  }

  return {
    details,
    companies: async () => companiesIn(contentOf(await api.getCompEssentials()), 'id', 'name'),
    async frequent() {
      const people = peopleIn(kind, contentOf(await api.frequentContacts()))
      const named = people.every(({name}) => name)
      const more = await details(people).catch(error => {
        // The names may come with the details only.
        if (!named) throw error
        return []
      })
      return people.map(completeFrom(more)).filter(({name}) => name)
    },
    departments: async ({companyId, departmentId}) =>
      departmentsIn(contentOf(await api.yqSysDepartmentInfo({compId: companyId, parentId: departmentId})), companyId),
    async members({companyId, departmentId}) {
      const reply = await api.pageNotInclude({compId: companyId, departmentId, isNotLeft: 1, pageSize: 150})
      return peopleIn(kind, contentOf(reply))
    },
    async everyone(levels) {
      const answers = levels.map(({companyId, departmentId}) =>
        // No screen hands back a whole large company, so it isn't read to its end.
        api.yqSysStaffInfo({compId: companyId, departmentId, pageSize: departmentId ? 99999 : 999}),
      )
      return (await Promise.all(answers)).flatMap(reply => peopleIn(kind, contentOf(reply)))
    },
    search: async keyword => peopleIn(kind, contentOf(await api.staffSearch({pageNum: 1, pageSize: 999, keyword}))),
  }
}

export const organisationCalls = {
  findOrgByVirtualOrgId: get<{virtualOrgId: string}>('/platform-structure/open/flow/departmentInfo/findOrgByVirtualOrgId'),
  getTreeByDepartmentId: get<{departmentId: string}>('/platform-structure/open/flow/departmentInfo/getTreeByDepartmentId'),
  findMemberInfoByDepartmentId: get<{departmentId: string}>(
    '/platform-structure/open/flow/admOrgMemberInfo/findMemberInfoByDepartmentId',
  ),
  findMemberInfoByVirtualOrgId: get<Search & {virtualOrgId: string}>(
    '/platform-structure/open/flow/admOrgMemberInfo/findMemberInfoByVirtualOrgId',
  ),
}

/** An organisation that isn't a company, with departments and members of its own. */
export function organisationDirectory(api: Api<typeof organisationCalls>, virtualOrgId: string): Partial<Questions> {
  return {
    async departments({departmentId}) {
      const below = departmentId ? api.getTreeByDepartmentId({departmentId}) : api.findOrgByVirtualOrgId({virtualOrgId})
      return departmentsIn(contentOf(await below), '', 'departmentId', 'departmentName')
    },
    members: async ({departmentId}) =>
      departmentId ? peopleIn('member', contentOf(await api.findMemberInfoByDepartmentId({departmentId}))) : [],
    async search(keyword) {
      const reply = await api.findMemberInfoByVirtualOrgId({pageNum: 1, pageSize: 999, keyword, virtualOrgId})
      return peopleIn('member', contentOf(reply))
    },
  }
}

export const chatDirectoryCalls = {
  getCompEssentialTree2: postJsonByToken<string>(
    companyOpenId => `/im-control/getUserInfoByCompId?companyOpenId=${encodeURIComponent(companyOpenId)}`,
    () => ({}),
  ),
  latestUser: getJsonByToken<string>('/kavo-im/session/latestUser', uid => ({uid})),
  getMyFriend: postFormByToken<string>('/kavo-im/friend/getMyFriend', uid => ({uid})),
  getDepartmentTree: getJsonByToken<{compId: string; parentId: string}>('/user/yqSysDepartmentInfo/getBy/v2'),
  sortDepartmentStaffInfo: getJsonByToken<InLevel & {isNotLeft: 1}>('/user/yqSysStaffInfo/pageNotInclude/v1_1'),
  getListByDepartmentIds: postFormByToken<{departmentIds: string[]}>('/user/yqSysStaffInfo/getListByDepartmentIds/v2'),
  getAllCompanyStaffInfoV5: getJsonByToken<{userId: string; keyword: string; similar: true; companyOpenId: string}>(
    '/platform-user-center/es/staffSearch/imSearch_v5',
  ),
  GroupFetchUserAvatars: postJsonByToken<string[]>('/user/yqSysUserInfo/getNewUsernamesByIds'),
}

/** Who is chosen out of a list is known by name; only a search, or a whole department, tells more. */
const nameAlone = (person: Person): Person => ({...person, phone: '', department: '', position: '', record: {}})
/** A number that was found stays in the record: whoever adds somebody sends it, but no list shows it. */
const withoutPhone = (person: Person): Person => ({...person, phone: ''})

const chatContentOf = async (asked: Promise<Answer>): Promise<unknown> => contentIn(await granted(asked))

/** The user's friends, as if they were a company. */
export const friends: Company = {companyId: '', departmentId: 'friends', name: '我的好友', logo: ''}

type ChatUser = {
  userId: string
  /** the user's own root company, which is searched */
  rootCompanyId: string
  /** whose companies are listed */
  companyOpenId: string
}

/** Those with whom a user can chat: colleagues, recent contacts and friends. */
export function chatDirectory(api: Api<typeof chatDirectoryCalls>, {userId, rootCompanyId, companyOpenId}: ChatUser): Questions {
  /** This service keeps names and photographs apart. */
  async function withPhotographs(people: Person[]): Promise<Person[]> {
    if (people.length === 0) return people
    const reply = await api.GroupFetchUserAvatars(people.map(person => person.userId))
    const photographs = new Map(recordsOf(reply.data).map(({id, avatar}) => [wordOf(id), textOf(avatar)]))
    return people.map(person => ({...person, avatar: photographs.get(person.userId) || person.avatar}))
  }

  const people = async (asked: Promise<Answer>) => withPhotographs(peopleIn('chatUser', await chatContentOf(asked)))

  return {
    async companies() {
      const {companys} = recordOf(await chatContentOf(api.getCompEssentialTree2(companyOpenId)))
      return companiesIn(companys, 'compId', 'compName')
    },
    frequent: async () => (await people(api.latestUser(userId))).map(nameAlone),
    async departments({companyId, departmentId}) {
      if (!companyId) return []
      const content = await chatContentOf(api.getDepartmentTree({compId: companyId, parentId: departmentId}))
      return departmentsIn(content, companyId).filter(({total}) => total > 0)
    },
    async members({companyId, departmentId}) {
      if (!companyId) return (await people(api.getMyFriend(userId))).map(nameAlone)
      const asked = {compId: companyId, departmentId, pageSize: 2000, isNotLeft: 1} as const
      return (await people(api.sortDepartmentStaffInfo(asked))).filter(({name}) => name).map(nameAlone)
    },
    async everyone(levels) {
      const departmentIds = levels.map(({departmentId}) => departmentId)
      return peopleIn('chatUser', await chatContentOf(api.getListByDepartmentIds({departmentIds})))
    },
    async search(keyword) {
      if (!rootCompanyId) return []
      const asked = {userId, keyword, similar: true, companyOpenId: rootCompanyId} as const
      const found = await people(api.getAllCompanyStaffInfoV5(asked))
      return found.map(withoutPhone)
    },
    details: async () => [],
  }
}
