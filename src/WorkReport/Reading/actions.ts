import {AppEvents} from '../../hostpage/appEvents'
import {Failure, granted, type Answer, type Outcome} from '../../http/envelope'
import {rowsIn, sendOnce} from '../../http/sendOnce'
import {serverTime} from '../../http/serverTime'
import {isGone, settled} from '../../http/settled'
import type {Person} from '../../people/person'
import {createLock} from '../../tasks/lock'
import {numberOf} from '../../text/json'
import {chinaDate} from '../../text/times'
import {ReportApi} from '../api'
import type {Id, ReportDetail, Tag} from '../records'
import {ReportSessionStore} from '../session'
import {openCalendarAnew} from '../WebPages/ticket'
import {recalled, Reports, type Report} from './reports'

const day = 86_400_000

const isYoung = ({updatetime, createtime}: Report): boolean => serverTime() - chinaDate(updatetime || createtime).getTime() < day

/** What the user may do with a report. Hearts, comments, tags and sharing are always open. */
export const may = {
  recall: (report: Report, from: string): boolean => from === 'mine' && report.state !== recalled && isYoung(report),
  /** A recalled report opens for writing; a colleague's one can only be read. */
  change: (report: Report, from: string): boolean => from === 'mine' && report.state === recalled,
  /** to take the author into a team, and to be told of the author's reports or not */
  followAuthor: (from: string): boolean => from !== 'mine',
  removeComment: ({fromId}: {fromId: string}): boolean => fromId === ReportSessionStore.userInfo.userId,
}

const underWay = createLock()

/** Runs one action of a kind at a time on each report. Nothing comes back where it runs already. */
const once = (
  name: string,
  id: Id,
  send: (report: Report) => Promise<Answer>,
  follow?: (report: Report) => void | Promise<void>,
  readAgain?: (id: Id) => Promise<unknown>,
): Promise<Answer | undefined> =>
  underWay.run(`${name} ${id}`, async () => {
    const report = Reports.get(id)
    if (!report) return undefined
    const reply = await send(report)
    if (reply.done) await follow?.(report)
    // The server may hold something else than the screen shows, and the next tap would be sent in vain.
    else await readAgain?.(id)
    return reply
  })

const user = () => ReportSessionStore.userInfo
const from = () => ({fromId: user().userId, fromName: user().userName, fromAvatar: user().avatar})

export const isLiked = ({likes}: Report): boolean => likes.some(({fromId}) => fromId === user().userId)

const listNumbers: Record<string, number> = {mine: 1, other: 2, collect: 3, team: 2}

type Step = {to: 'pre' | 'next'; in: string}

/** Sent without waiting for anything, so that a report can be asked for ahead of its page. */
export function askForReport(id: Id, step?: Step) {
  const {userId, companyId, companyOpenId} = user()
  const neighbour = step && {dataType: step.to, queryType: listNumbers[step.in]}
  return ReportApi.getReportDetail({id, userId, compId: companyId, companyOpenId, ...neighbour})
}

/** The whole of a report, or of the one before or after it in the list that it was opened from, or why it didn't come. */
export async function readReport(id: Id, step?: Step): Promise<ReportDetail | Failure> {
  const askedAt = Reports.time()
  const reply = await askForReport(id, step)
  if (!reply.done || !reply.data) {
    // The lists still show a report that its author has deleted.
    if (!step && !reply.lost) AppEvents.$emit('EventDetailType', {refresh: true})
    return new Failure(reply)
  }
  Reports.learnDetail(reply.data, askedAt)
  // Lists of unread reports are shorter now.
  AppEvents.$emit('EventDetailType', {refresh: true})
  return reply.data
}

/** What is read of a report -> the newest question for it. */
const questions = new Map<string, Promise<unknown>>()

/** Takes the rows that the server holds now, unless a newer question has been asked meanwhile. Tells whether they came. */
async function newest<Row>(what: string, asked: Promise<Answer<Row[]>>, take: (rows: Row[]) => void): Promise<boolean> {
  questions.set(what, asked)
  const reply = await asked
  if (questions.get(what) !== asked) return reply.done
  questions.delete(what)
  if (reply.done) take(reply.data)
  return reply.done
}

export const readLikes = (id: Id): Promise<boolean> =>
  newest(`likes ${id}`, ReportApi.getLikeNumList({typeId: id}), likes => Reports.patch(id, {likes}))

export const readComments = (id: Id): Promise<boolean> =>
  newest(`comments ${id}`, ReportApi.getCommentsInfo({typeId: Number(id)}), comments =>
    Reports.patch(id, {comments, commentCount: comments.length}),
  )

/** A heart is on its way to the server. */
export const useIsLiking = (id: Id): boolean => underWay.useIsRunning(`like ${id}`)

export const toggleLike = (id: Id) =>
  once(
    'like',
    id,
    report => {
      const send = isLiked(report) ? ReportApi.deleteLikeNumById : ReportApi.addLike
      return send({type: report.templateId, typeId: report.id, ...from(), likeNum: 1})
    },
    async report => {
      const others = report.likes.filter(({fromId}) => fromId !== user().userId)
      Reports.patch(id, {likes: isLiked(report) ? others : [...others, from()]})
      await readLikes(id)
    },
    readLikes,
  )

async function isRecalled(id: Id): Promise<boolean> {
  const {done, data} = await askForReport(id)
  return done && numberOf(data?.report.state) === recalled
}

export const recall = (id: Id) =>
  once(
    'recall',
    id,
    () => settled(ReportApi.recallReport({userId: user().userId, id: Number(id)}), () => isRecalled(id)),
    () => {
      Reports.patch(id, {state: recalled})
      openCalendarAnew()
    },
  )

export const remove = (id: Id) =>
  once(
    'remove',
    id,
    () => settled(ReportApi.delRecallReport({userId: user().userId, id: Number(id)}), () => isGone(askForReport(id))),
    () => {
      Reports.remove(id)
      openCalendarAnew()
    },
  )

export const toggleNotice = (id: Id) =>
  once(
    'notice',
    id,
    ({author, notifies}) =>
      ReportApi.switchUserNotice({userId: user().userId, noticeUserId: author.userId, noticeType: notifies ? 0 : 1}),
    ({notifies}) => Reports.patch(id, {notifies: !notifies}),
  )

/** Two may be on their way at once, but not the same one twice. */
export const comment = (id: Id, content: string, written: object) =>
  once(`comment ${content}`, id, ({templateId, author, comments}) =>
    sendOnce(written, {
      newest: Math.max(0, ...comments.map(one => Number(one.id))),
      send: () => ReportApi.addCommentsInfo({type: templateId, typeId: Number(id), ownerId: author.userId, ...from(), content}),
      look: () => rowsIn(ReportApi.getCommentsInfo({typeId: Number(id)}), all => all),
      isIt: one => one.fromId === user().userId && one.content === content,
    }),
  )

export const removeComment = (id: Id, commentId: Id) =>
  once(
    `comment ${commentId}`,
    id,
    () => ReportApi.deleteComment({userId: user().userId, id: commentId}),
    () => {
      const comments = Reports.get(id)?.comments.filter(one => one.id !== commentId) ?? []
      Reports.patch(id, {comments, commentCount: comments.length})
    },
    readComments,
  )

/** 1 stands for "no" in such a field, 2 for "yes". */
export const hasChat = ({isExistGroup}: Pick<ReportDetail, 'isExistGroup'>): boolean => Number(isExistGroup) === 2

const chatWith = ({userId, name, avatar}: Person) => ({toId: userId, toName: name, toHeadPic: avatar, scene: 1}) as const

export const share = (id: Id, people: readonly Person[], message: string) =>
  once('share', id, () =>
    ReportApi.shareReport({
      shareUserId: user().userId,
      shareUserName: user().userName,
      reportId: id,
      leaveMsg: message,
      imTeamOrUserList: people.map(chatWith),
    }),
  )

/** The report's own group chat. */
export const startChat = (id: Id, people: readonly Person[], groupName: string) =>
  once('chat', id, () =>
    sendOnce(`${user().userId} ${id} chat`, {
      newest: 0,
      send: () =>
        ReportApi.saveGroup({
          userId: user().userId,
          scence: 2,
          userName: user().userName,
          reportId: id,
          ids: people.map(({userId}) => userId).join(','),
          groupName,
        }),
      look: () => rowsIn(askForReport(id), detail => (detail ? [{id: 1, ...detail}] : [])),
      isIt: hasChat,
    }),
  )

export const joinChat = (id: Id) =>
  once('chat', id, () => ReportApi.applyJoin({userId: user().userId, userName: user().userName, reportId: id}))

/** Takes the author into teams that the user leads. */
export const joinTeams = (id: Id, teamId: Id[]) =>
  once('teams', id, ({author}) =>
    ReportApi.insertTeamNumber({userId: author.userId, userName: author.name, comId: author.companyId, teamId}),
  )

/**
 * The user's tags, those that the report bears ticked. Saving replaces what the server holds, so there are none to
 * save until both lists have come: it rejects where one hasn't.
 */
export async function readTags(id: Id): Promise<Tag[]> {
  const {userId} = user()
  const [all, borne] = await Promise.all([
    granted(ReportApi.queryTagByList({userId})),
    granted(ReportApi.queryTagrCheckedList({userId, reportId: Number(id)})),
  ])
  const ticked = new Set(borne.data.map(({tagId}) => tagId))
  return all.data.map(tag => ({...tag, checked: ticked.has(tag.tagId)}))
}

export const setTags = (id: Id, tags: readonly Tag[]) =>
  once('tags', id, () => ReportApi.submitTagList({userId: user().userId, tagList: tags.filter(({checked}) => checked), id}))

/**
 * Deletes some of the user's own tags. The server deletes all that are missing in the set it gets, so that is made of what it
 * holds by now: a tag may be newer than the list on the screen, and those to delete may be gone.
 */
export async function deleteTags(reportId: Id, gone: readonly Id[]): Promise<Outcome> {
  const {userId} = user()
  const tags = await readTags(reportId).catch((failure: Failure) => failure)
  if (tags instanceof Failure) return {done: false, message: tags.unsaid}
  const left = tags.filter(({tagId}) => !gone.includes(tagId))
  return left.length < tags.length ? ReportApi.eidtTagList({userId, tagList: left}) : {done: true, message: ''}
}

export const addTag = (tagValue: string) =>
  sendOnce(`${user().userId} tag ${tagValue}`, {
    newest: 0,
    send: () => ReportApi.addTagList({userId: user().userId, tagValue}),
    look: () => rowsIn(ReportApi.queryTagByList({userId: user().userId}), tags => tags.map(tag => ({...tag, id: tag.tagId}))),
    isIt: tag => tag.tagValue === tagValue.trim(),
  })

export const renameTag = (reportId: Id, tagId: Id, tagValue: string) =>
  ReportApi.updateTag({userId: user().userId, reportId, tagValue, tagId})
