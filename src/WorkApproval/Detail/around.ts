import type {Answer} from '../../http/envelope'
import {sendOnce} from '../../http/sendOnce'
import {serverDay} from '../../http/serverTime'
import type {Person} from '../../people/person'
import {isRecord, recordOf, recordsOf, textOf, wordOf} from '../../text/json'
import {formatTime, monthsBefore, readTime} from '../../text/times'
import {ApprovalApi} from '../api'
import {ApprovalSessionStore} from '../session'
import type {Engine} from './engine'
import {engineOf} from './engines'
import type {Who} from './timeline'

/*
 * What is known of an approval beside its engine, by calls that are the same for both.
 */

export type Comment = {who: Who; time: string; text: string}

/** The chat of those who have to do with the approval. */
export type Group = {access: 'none' | 'open' | 'joined' | 'closed'; id: string | null}

/** By the numbers that say whether there is one, and whether the user is in it. */
const accesses: Record<string, Group['access']> = {'1 2': 'open', '1 1': 'joined'}

export type Neighbour = {id: string; engine: Engine}

/** The approvals that wait for the user before and after one. */
export type Neighbours = {before?: Neighbour; after?: Neighbour}

const readComments = (list: unknown): Comment[] =>
  recordsOf(list).map(({createStaffId, createUserName, createTime, content}) => ({
    who: {id: wordOf(createStaffId), name: textOf(createUserName)},
    time: readTime(createTime, 'dd-mm hh:mm'),
    text: wordOf(content),
  }))

/** Those that were there before stay where none come. */
export async function commentsOn(processInstanceId: string): Promise<{comments?: Comment[]; lacksComments: boolean}> {
  const reply = await ApprovalApi.getProcessComment({processInstanceId})
  return reply.done ? {comments: readComments(reply.data), lacksComments: false} : {lacksComments: true}
}

export async function groupOf(processId: string): Promise<{group: Group} | undefined> {
  const {data} = await ApprovalApi.isExistGroup({processId})
  if (!isRecord(data)) return undefined
  const {isExistGroup, isJoinGroup, groupId} = data
  const access = Number(isExistGroup) === 2 ? 'none' : (accesses[`${wordOf(isExistGroup)} ${wordOf(isJoinGroup)}`] ?? 'closed')
  return {group: {access, id: wordOf(groupId) || null}}
}

/** Keeps an approval among the user's favourites, or takes it out. */
export async function favour(processId: string, favourite: boolean): Promise<{favourite: boolean} | undefined> {
  return (await ApprovalApi.collect({collect: favourite, processId})).done ? {favourite} : undefined
}

/** Looks at the first approvals of the last half year, which is as far as anybody goes on from one to the next. */
export async function neighboursOf(id: string): Promise<{neighbours: Neighbours} | undefined> {
  const {staffId, userId} = ApprovalSessionStore.userInfo
  const reply = await ApprovalApi.getAllCurrentUserTaskListV2({
    userId: staffId,
    sysUserId: userId,
    startTime: formatTime(monthsBefore(6), 'yyyy-mm-dd'),
    endTime: serverDay(),
    page: 1,
    size: 50,
    processType: 0,
    type: -1,
    titleHeight: 0,
    keyWord: '',
    businessKey: '',
    flowType: '',
    departName: '',
    positionName: '',
    modelId: '',
  })
  if (!reply.done) return undefined
  // Whoever has several tasks in an approval finds it there for each of them.
  const waiting = [...new Map(recordsOf(reply.data?.records).map(one => [wordOf(one.processInstanceId), one])).values()]
  const at = waiting.findIndex(({processInstanceId}) => wordOf(processInstanceId) === id)
  const neighbour = (record: Record<string, unknown> | undefined): Neighbour | undefined =>
    record && {id: wordOf(record.processInstanceId), engine: engineOf(record.startType)}
  return {neighbours: at < 0 ? {} : {before: neighbour(waiting[at - 1]), after: neighbour(waiting[at + 1])}}
}

/** Marks the user's copy of an approval. Whether the server has done so. */
export async function markCopy(processId: string, mark: {isRead: 0 | 1} | {isSign: 0 | 1}): Promise<boolean> {
  const {staffId} = ApprovalSessionStore.userInfo
  return (await ApprovalApi.updateWkInstanceCc({ccUserId: staffId, instanceIds: processId, ...mark})).done
}

/** What the server has of a kind, numbered, for `sendOnce` to look at. */
async function counted(asked: Promise<Answer>, count: (data: unknown) => number): Promise<Answer<{rows: {id: number}[]}>> {
  const answer = await asked
  const rows = Array.from({length: answer.done ? count(answer.data) : 0}, (_, at) => ({id: at + 1}))
  return {...answer, data: {rows}}
}

/** Whether it stands there now. `known` are the comments that did before, if the page had them. */
export async function comment(
  processId: string,
  content: string,
  written: object,
  known: readonly Comment[] | undefined,
): Promise<boolean> {
  const {staffId, userId, userName} = ApprovalSessionStore.userInfo
  const said = {content, createStaffId: staffId, createUserId: userId, createUserName: userName, processId}
  const alike = (comments: readonly Comment[]) => comments.filter(({who, text}) => who.id === staffId && text === content).length
  const look = () => counted(ApprovalApi.getProcessComment({processInstanceId: processId}), list => alike(readComments(list)))
  // Where the page didn't know them, the same words that were said before would pass for these.
  const newest = known ? alike(known) : ((await look()).data?.rows.length ?? 0)
  const {done} = await sendOnce(written, {newest, send: () => ApprovalApi.comment(said), look, isIt: () => true})
  return done
}

/** Sends an approval to colleagues as a chat message. */
export function share(processId: string, people: readonly Person[], leaveMsg: string): Promise<Answer> {
  const {userId, userName, avatar} = ApprovalSessionStore.userInfo
  const imTeamOrUserList = people.map(person => ({
    toId: person.userId,
    toHeadPic: person.avatar,
    toName: person.name,
    scene: 1,
  }))
  const sender = {headPic: avatar, shareUserId: userId, shareUserName: userName}
  return ApprovalApi.share({...sender, imTeamOrUserList, leaveMsg, processId})
}

export async function joinGroup(processId: string): Promise<boolean> {
  const {userId, userName} = ApprovalSessionStore.userInfo
  return (await ApprovalApi.applyJoin({processId, userId, userName})).done
}

export async function createGroup(processId: string, groupName: string, people: readonly Person[]): Promise<boolean> {
  const members = people.map(({companyId, phone, staffId, userId, name}) => ({companyId, phone, staffId, userId, userName: name}))
  const {done} = await sendOnce(`the group of ${processId}`, {
    newest: 0,
    send: () => ApprovalApi.saveGroup({groupName, processId, members}),
    look: () => counted(ApprovalApi.isExistGroup({processId}), group => (Number(recordOf(group).isExistGroup) === 1 ? 1 : 0)),
    isIt: () => true,
  })
  return done
}
