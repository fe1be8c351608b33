import type {Outcome} from '../../http/envelope'
import {createDirectory} from '../../people/directory'
import {peopleIn} from '../../people/person'
import {createPicker, type Picker} from '../../people/picker'
import {chatDirectory} from '../../people/services'
import {pickers} from '../../people/settings'
import {createLock} from '../../tasks/lock'
import {joinModes, memberOf, types, type Group, type Member} from '../group'
import {GroupDataCache, placeOf} from '../GroupDataCache'
import type {GroupPage} from '../page'
import {stillIn, without} from './members'

const fewest = 3

/** Begins a group of the user and the person of a single chat. Until it is founded, only its page knows it. */
export function startGroup({launch}: GroupPage): void {
  const {userId, userName, toId, name, rootCompanyId} = launch
  GroupDataCache.set(launch, {
    teamId: '',
    name: '',
    owner: userId,
    headinfo: '',
    memberNum: 2,
    allBanned: 0,
    joinMode: joinModes.free,
    // What it will be depends on who joins.
    groupType: 0,
    companyId: rootCompanyId,
    adminList: [],
    groupMemberList: [
      {userId, userName},
      {userId: toId, userName: name},
    ],
  })
}

/** Begins to choose who joins. For a group of colleagues its own company is listed. */
export function pickNewMembers(page: GroupPage, group: Group): Picker {
  const {userId, rootCompanyId} = page.launch
  const ofGroup = group.groupType === types.colleagues ? group.companyId : ''
  const directory = chatDirectory(page.api, {userId, rootCompanyId, companyOpenId: ofGroup || rootCompanyId})
  return createPicker({
    settings: pickers.newMembers,
    directory: createDirectory(directory),
    barred: peopleIn('chatUser', group.groupMemberList),
  })
}

async function add(page: GroupPage, group: Group, picker: Picker): Promise<Outcome> {
  const {userId, userName} = page.launch
  let people: Member[]
  try {
    people = (await picker.people()).map(memberOf)
  } catch (error) {
    return {done: false, message: (error as Error).message}
  }
  if (!group.teamId) {
    const groupMemberList = [...group.groupMemberList, ...people]
    page.accept({groupMemberList, memberNum: groupMemberList.length})
    return {done: true, message: ''}
  }
  const groupMembers = people.map(member => ({...member, groupId: group.teamId}))
  const outcome = await page.settled(
    page.api.saveGroupMember({groupMembers, userId, userName}),
    now => without(people, now.groupMemberList).length === 0,
  )
  if (outcome.done) void page.load()
  return outcome
}

const adding = createLock()

/**
 * Adds those who are chosen, departments told in people. Where these can't be read, nobody is added. Two screens offer
 * it for the same choice; nothing comes back where it is under way already.
 */
export const addMembers = (page: GroupPage, group: Group, picker: Picker): Promise<Outcome | undefined> =>
  adding.run(placeOf(page.launch), () => add(page, group, picker))

/** Takes members out of the group, or out of one that is still being made. */
export async function removeMembers(page: GroupPage, group: Group, members: readonly Member[]): Promise<Outcome> {
  const {userId, userName} = page.launch
  const gone = members.map(member => ({userId: member.userId, userName: member.userName}))
  const outcome = group.teamId
    ? await page.settled(
        page.api.deleteGroupMemberById({groupMemberList: gone, teamId: group.teamId, userName, userId}),
        // A group that lists nobody doesn't tell who has gone.
        ({groupMemberList: now}) => now.length > 0 && stillIn(now, members).length === 0,
      )
    : {done: true, message: ''}
  if (!outcome.done) return outcome
  page.accept(now => {
    const groupMemberList = without(now.groupMemberList, members)
    return {groupMemberList, adminList: without(now.adminList, members), memberNum: groupMemberList.length}
  })
  if (group.teamId) void page.load()
  return outcome
}

function nameOf(members: readonly Member[]): string {
  const names = members
    .slice(0, 3)
    .map(({userName}) => userName)
    .join(',')
  return members.length > 3 ? `${names}...` : names
}

/** The single chats out of which a group was asked for last without an answer. */
const unanswered = new Set<string>()

/** Whether a group may exist of which nobody was told. No call says which groups there are, only the user can look. */
export const mayBeFounded = ({launch}: GroupPage): boolean => unanswered.has(placeOf(launch))

export async function foundGroup({launch, api}: GroupPage, group: Group, typedName: string): Promise<Outcome> {
  const {userId, userName, rootCompanyId} = launch
  const members = group.groupMemberList
  if (members.length < fewest) return {done: false, message: `群成员不能少于${fewest}人`}
  let groupType = types.open
  if (rootCompanyId) {
    const reply = await api.isExistsByRootCompanyId({userIds: members.map(member => member.userId), rootCompanyId})
    // A group that was meant for colleagues must not be open to others.
    if (!reply.done) return reply
    if (reply.data === true) groupType = types.colleagues
  }
  const reply = await api.groupCreate({
    userId,
    userName,
    groupMembers: members,
    group: {groupType, name: typedName || nameOf(members), companyId: rootCompanyId},
  })
  if (reply.done) unanswered.delete(placeOf(launch))
  if (!reply.lost) return reply
  unanswered.add(placeOf(launch))
  return {done: false, message: '网络异常，群聊可能已创建，请先到消息列表查看'}
}
