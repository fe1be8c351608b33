import {companies} from '../directory/companies.ts'
import {personBy, type Person} from '../directory/people.ts'
import {Refusal, Reply, stateOf, type Act, type Calls, type Service} from '../service.ts'
import {groupFor, groupsOf, leaders, nameOf, recordOf, roleOf, type Group} from './groups.ts'
import {messagesOf, withAddresses} from './messages.ts'
import {noticeCalls, signNotice} from './notices.ts'

const mostAdmins = 10

function join(group: Group, userIds: string[]): void {
  group.members.push(...userIds.filter(id => !group.members.includes(id)))
}

function leave(group: Group, userIds: string[]): void {
  group.members = group.members.filter(id => !userIds.includes(id))
  group.admins = group.admins.filter(id => !userIds.includes(id))
}

const isColleague = (userId: string, companyId: string): boolean => {
  const {blocId} = personBy(userId) ?? {}
  return companies.some(company => company.openId === companyId && company.blocId === blocId)
}

const calls: Calls = {
  'GET /kavo-im/group/getById': ({company, user, query}) => recordOf(groupFor(company, query.id, user)),
  'GET /platform-user-center/getCompId': ({query}) => companies.find(({openId}) => openId === query.companyOpenId)?.blocId,
  'GET /platform-user-center/business/companyInfo/get': ({query}) => ({
    companyName: companies.find(({blocId}) => blocId === query.id)?.name,
  }),
  'POST /platform-user-center/yqSysUserInfo/getNewUsernamesByIdsTwo': ({body}) =>
    body.map((userId: string) => ({userId, userName: nameOf(userId), phoneNumber: personBy(userId)?.phone})),
  'POST /kavo-im/member/qrcode': ({company, user, body, origin}) => {
    groupFor(company, body.groupId, user)
    return `${origin}/join/${body.groupId}`
  },

  'PUT /kavo-im/group/updateIMGroupNameById': ({company, user, body}) => {
    groupFor(company, body.teamId, user, leaders).name = body.name
  },
  'POST /kavo-im/group/allBanned': ({company, user, body}) => {
    groupFor(company, body.teamId, user, leaders).allBanned = body.allBanned
  },
  'POST /kavo-im/group/updateJoinMode': ({company, user, body}) => {
    const {joinMode, question, answer} = body
    Object.assign(groupFor(company, body.teamId, user, leaders), {joinMode, question, answer})
  },
  'POST /kavo-im/member/add/admin': ({company, user, body}) => {
    const group = groupFor(company, body.groupId, user, ['owner'])
    const named: string[] = body.groupMembers.map(({userId}: Person) => userId)
    const others = group.admins.filter(id => !named.includes(id))
    const admins = body.admin ? [...others, ...named] : others
    if (admins.length > mostAdmins) throw new Refusal(10400, `最多设置${mostAdmins}名管理员`)
    if (named.some(id => !group.members.includes(id))) throw new Refusal(10400, '该成员已不在群内')
    group.admins = admins
  },
  'POST /kavo-im/group/transferOwner': ({company, user, body}) => {
    const group = groupFor(company, body.teamId, user, ['owner'])
    if (!group.members.includes(body.newOwner)) throw new Refusal(10400, '该成员已不在群内')
    group.owner = body.newOwner
    group.admins = group.admins.filter(id => id !== body.newOwner)
  },
  'POST /kavo-im/member/saveMember': ({company, user, body}) => {
    const people: {userId: string; groupId: string}[] = body.groupMembers
    if (people.length === 0) throw new Refusal(10400, '所选人员已在群内')
    const group = groupFor(company, people[0]!.groupId, user)
    if (group.type === 2 || group.joinMode === 4) throw new Refusal(10403, '该群不允许邀请成员')
    const stranger = people.find(({userId}) => group.type === 3 && !isColleague(userId, group.companyId))
    if (stranger) throw new Refusal(10403, `内部群不能邀请企业外部人员${nameOf(stranger.userId)}`)
    join(
      group,
      people.map(({userId}) => userId),
    )
    // The screens show what the server says here.
    return new Reply({code: 10200, message: '邀请成功', data: null})
  },
  'POST /kavo-im/member/batchRemoveMenber': ({company, user, body}) => {
    const group = groupFor(company, body.teamId, user, leaders)
    const ids: string[] = body.groupMemberList.map(({userId}: Person) => userId)
    const protectedRoles = roleOf(group, user.userId) === 'owner' ? ['owner'] : ['owner', 'admin']
    if (group.type === 2 || ids.some(id => protectedRoles.includes(roleOf(group, id) ?? ''))) {
      throw new Refusal(10403, '您不能移除该成员')
    }
    leave(group, ids)
  },
  'DELETE /kavo-im/member/removeMember': ({company, user, query}) => {
    const group = groupFor(company, query.teamId, user)
    if (group.type === 2 || query.staffId !== user.userId) throw new Refusal(10403, '不能退出该群')
    const all = groupsOf(company)
    if (group.owner === user.userId) all.splice(all.indexOf(group), 1)
    else leave(group, [user.userId])
  },
  'POST /platform-user-center/yqSysUserInfo/isExistsByRootCompanyId': ({body}) =>
    body.userIds.every((id: string) => isColleague(id, body.rootCompanyId)),
  'POST /kavo-im/group/create': ({company, user, body}) => {
    const {group, groupMembers} = body
    const members: string[] = groupMembers.map(({userId}: Person) => userId)
    if (body.userId !== user.userId || !members.includes(user.userId)) throw new Refusal(10403, '您不在该群')
    const id = `g${company.nextId()}`
    const {groupType: type, name, companyId} = group
    groupsOf(company).push({id, name, type, owner: user.userId, admins: [], members, joinMode: 1, allBanned: 0, companyId})
    return {teamId: id}
  },

  'POST /kavo-im/message/searchMsg': ({company, user, body, origin}) => {
    const {members} = groupFor(company, body.sid, user)
    const found = messagesOf(company, body.sid, members)
      .filter(({subType}) => body.subType === '' || subType === body.subType)
      .filter(({body: text}) => !body.keyword || text.includes(body.keyword))
      .filter(({fid}) => !body.fidList || body.fidList.includes(fid))
      .filter(({createTime}) => !body.startTime || createTime >= body.startTime)
      .filter(({createTime}) => !body.endTime || createTime < body.endTime)
    return withAddresses(found.slice(0, body.footSize ?? 20), origin)
  },

  'GET /platform-user-center/yqSysUserInfo/get': ({company, query}) => ({
    userId: query.userId,
    isCertificated: certified(company).has(query.userId!) ? 1 : 0,
  }),
  ...noticeCalls,
}

/** Those who have proved who they are: nearly everybody. */
const certified = stateOf(({people}) => new Set(people.filter((_, at) => at % 10 !== 3).map(({userId}) => userId)))

const singleChat = (person: Person, toId: string): [string, string[]] => [`${person.userId} ${toId}`, [person.userId, toId]]

/** How the phone's own search calls the kinds of messages. */
const kindsOnPhone: Record<number, number> = {1: 1, 2: 2, 3: 5, 4: 3}

const acts: Record<string, Act> = {
  signNotice,
  renameGroup: (company, person, {groupId, name}) => {
    groupFor(company, groupId, person, leaders).name = name
  },
  certify: (company, person) => void certified(company).add(person.userId),

  /** What the phone finds in its own copy of a single chat. Pages are counted by the size that is asked for. */
  searchSingleChat(company, person, {kind, keyword, page, size, toId, origin}) {
    const found = messagesOf(company, ...singleChat(person, toId), 2).filter(
      ({subType, body}) => subType === kindsOnPhone[kind] && body.includes(keyword),
    )
    return withAddresses(found.slice((page - 1) * size, page * size), origin)
  },

  /** A few messages around one, or around the first of a day, as a chat shows them. */
  readChat(company, person, {msid = '', day = 0, toId}) {
    const group = groupsOf(company).find(({id}) => id === toId)
    const messages = group ? messagesOf(company, toId, group.members) : messagesOf(company, ...singleChat(person, toId), 2)
    const at = messages.findLastIndex(one => (day ? one.createTime >= day : one.msid === msid))
    return {at: messages[at]?.msid, messages: messages.slice(Math.max(0, at - 3), at + 4).reverse()}
  },
}

export const groups: Service = {calls, acts}
