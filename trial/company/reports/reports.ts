import {sceneOf} from '../circle/drawings.ts'
import type {Company} from '../company.ts'
import {companies} from '../directory/companies.ts'
import {me, personBy, writers, type Person} from '../directory/people.ts'
import {seeded} from '../random.ts'
import {Refusal, stateOf} from '../service.ts'
import {templateBy, type Field} from '../teams/templates.ts'
import {day, dayText, hour, timeText} from '../times.ts'
import {days, months, remarks, weeks} from './texts.ts'

type Comment = {id: number; writer: string; content: string; time: number}

export type Report = {
  id: number
  templateId: string
  author: string
  fields: Field[]
  /** the time that it is about, as it is shown */
  cycle: string
  /** 0 recalled, 1 late, 2 in time */
  state: 0 | 1 | 2
  emergency: number
  recipients: string[]
  readBy: Set<string>
  likedBy: string[]
  comments: Comment[]
  shares: number
  created: number
  changed: number
  /** its group chat */
  group?: {id: string; name: string; members: string[]; applied: Set<string>}
}

/** Monday is 0. */
const weekday = (time: number): number => (new Date(time + 8 * hour).getUTCDay() + 6) % 7

/** The time that a report is about, by its template's cycle. */
export function cycleText(cycle: number, time: number): string {
  const dots = (at: number) => dayText(at).replaceAll('-', '.')
  if (cycle === 3) return dots(time).slice(0, 7)
  if (cycle === 1) return dayText(time)
  const monday = time - weekday(time) * day
  return `${dots(monday)}-${dots(monday + 6 * day)}`
}

/** A template with the answers put into its fields, one after the other. */
function filled(templateId: string, answers: unknown[]): Field[] {
  return templateBy(templateId)!.fields.map((field, at) => ({...field, fieldVal: answers[at] ?? field.fieldVal}))
}

const file = (filePath: string) => {
  const fileName = filePath.slice(filePath.lastIndexOf('/') + 1)
  return {
    fileName,
    filePath,
    fileSize: 48_200,
    fileType: fileName.slice(fileName.lastIndexOf('.')),
    url: filePath,
    name: fileName,
  }
}
const scenes = (count: number, first: number) =>
  Array.from({length: count}, (_, at) => file(`/storage/scenes/${sceneOf('meeting', first + at)}.jpg`))
const documents = [file('/storage/files/季度总结.pdf'), file('/storage/files/会议纪要.txt')]

function write(templateId: string, at: number): Field[] {
  const files = [...(at % 4 === 1 ? scenes([1, 4, 3, 9, 2][(at >> 2) % 5]!, at) : []), ...(at % 9 === 5 ? documents : [])]
  if (templateId === 't3') return filled('t3', [months[at % months.length], '', files])
  if (templateId === 't2') return filled('t2', [...weeks[at % weeks.length]!, ['已达成', '部分达成'][at % 2], files])
  if (templateId === 't5') return filled('t5', ['', '已和三家重点客户确认下季度计划。', '上海市黄浦区'])
  const [done, next, needs = ''] = days[at % days.length]!
  return filled('t1', [done, next, needs, files])
}

/** Who reports to the user, as a rule every working day. */
const team = writers.slice(1, 15)
/** Who else reads what the user writes. */
const readers = [writers[1]!, writers[2]!, writers[17]!].map(({userId}) => userId)

type Draft = {at: number; id: number; author: Person; templateId: string; created: number; recipients: string[]}

function made({at, id, author, templateId, created, recipients}: Draft): Report {
  const random = seeded(id)
  const others = recipients.filter(userId => userId !== me.userId)
  const readBy = new Set(others.filter(() => random.chance(0.6)))
  // The last week is mostly still to be read.
  if (author !== me && (dayText(created) <= dayText(Date.now() - 7 * day) || random.chance(0.2))) readBy.add(me.userId)
  const people = [...readBy]
  return {
    id,
    templateId,
    author: author.userId,
    fields: write(templateId, at),
    cycle: cycleText(templateBy(templateId)!.cycle, created),
    state: at % 11 === 6 ? 1 : 2,
    emergency: at % 7 === 3 ? 3 : at % 5 === 2 ? 2 : 1,
    recipients,
    readBy,
    likedBy: people.filter(() => random.chance(0.5)),
    comments: people.slice(0, at % 13 === 4 ? 8 : 2).flatMap((writer, place) =>
      random.chance(0.4) || at % 13 === 4
        ? [
            {
              id: id * 10 + place,
              writer,
              content: random.pick(remarks),
              time: Math.min(Date.now(), created + (place + 1) * hour),
            },
          ]
        : [],
    ),
    shares: at % 6 === 0 ? random.between(1, 4) : 0,
    created,
    changed: created,
  }
}

/** The reports of the last weeks, the newest first. Whatever day it is, the last one off was three days ago. */
function written(now: number): Report[] {
  const drafts: Omit<Draft, 'id' | 'at'>[] = []
  for (let back = 0; back < 60; back += 1) {
    const evening = back === 0 ? now - hour / 2 : Date.parse(`${dayText(now - back * day)}T18:00+08:00`)
    if ([3, 4].includes(back % 7)) continue
    const random = seeded(back + 5)
    const isFriday = back % 7 === 5
    const authors = team.filter(() => back < 7 || random.chance(0.3))
    for (const [place, author] of authors.slice(0, back < 7 ? 9 : 5).entries()) {
      const templateId = isFriday ? (place === 3 ? 't5' : 't2') : 't1'
      const recipients = [
        me.userId,
        ...writers
          .slice(15, 22)
          .filter(() => random.chance(0.5))
          .map(({userId}) => userId),
      ]
      drafts.push({author, templateId, created: evening - place * 11 * 60_000, recipients})
    }
    drafts.push({
      author: me,
      templateId: isFriday ? 't2' : back === 30 ? 't3' : 't1',
      created: evening - 100 * 60_000,
      recipients: readers,
    })
  }
  const all = drafts.map((draft, at) => made({...draft, at, id: 8000 - at}))
  const [newest, recalled] = all.filter(({author}) => author === me.userId)
  const theirs = all.filter(({author}) => author !== me.userId)
  newest!.state = 2
  recalled!.state = 0
  theirs[12]!.state = 0
  theirs[1]!.group = {
    id: 'g1002',
    name: '汇报讨论群',
    members: theirs[1]!.recipients.filter(id => id !== me.userId),
    applied: new Set(),
  }
  return all
}

type Tag = {tagId: number; tagValue: string; colour: string}

export const linkNames: Record<string, string> = {
  reportSchedule: '汇报日历',
  teamReport: '汇报统计',
  manageTeam: '团队管理',
  setting: '设置',
  reportSort: '写汇报',
  historyReport: '历史汇报',
  collect: '我的收藏',
}

/** What the report servers keep of a company. */
export const reportsOf = stateOf((company: Company) => {
  const perUser = new Map<string, ReturnType<typeof newUser>>()
  const newUser = () => ({
    /** the words searched for, the oldest first */
    searches: ['项目', '验收', '客户'],
    shownLinks: ['reportSchedule', 'teamReport', 'manageTeam', 'setting'],
    hiddenLinks: ['reportSort', 'historyReport', 'collect'],
    /** authors of whose reports the user doesn't want to be told */
    silenced: new Set<string>(),
    tags: ['重点关注', '需跟进', '优秀汇报', '客户问题'].map((tagValue): Tag => ({
      tagId: company.nextId(),
      tagValue,
      colour: 'blue',
    })),
    /** report id -> tag ids */
    tagged: new Map<number, number[]>(),
  })
  return {
    /** the newest first */
    reports: written(Date.now()),
    of({userId}: Person) {
      const own = perUser.get(userId) ?? newUser()
      perUser.set(userId, own)
      return own
    },
  }
})

const mayRead = (report: Report, {userId}: Person): boolean => report.author === userId || report.recipients.includes(userId)

/** A report for somebody who may read it. */
export function reportFor(company: Company, id: unknown, person: Person): Report {
  const report = reportsOf(company).reports.find(one => one.id === Number(id))
  if (!report || !mayRead(report, person)) throw new Refusal(10404, '汇报不存在或已删除')
  return report
}

/** An own report, to be changed. */
export function ownReport(company: Company, id: unknown, person: Person): Report {
  const report = reportFor(company, id, person)
  if (report.author !== person.userId) throw new Refusal(10403, '只能操作自己的汇报')
  return report
}

type Sent = {
  templateId: string
  templateContent: string
  reportDate: string
  emergency: number
  copiers: {copierUserId: string}[]
}

const sentFields = ({templateId, templateContent, reportDate, emergency, copiers}: Sent) => ({
  templateId,
  fields: JSON.parse(templateContent) as Field[],
  cycle: cycleText(templateBy(templateId)?.cycle ?? 1, Date.parse(`${reportDate}T12:00+08:00`)),
  emergency,
  recipients: copiers.map(({copierUserId}) => copierUserId),
  state: 2 as const,
  changed: Date.now(),
})

/** Somebody sends a report. */
export function fileReport(company: Company, author: Person, sent: Sent): Report {
  const report: Report = {
    ...made({at: 0, id: company.nextId(), author, templateId: sent.templateId, created: Date.now(), recipients: []}),
    ...sentFields(sent),
    readBy: new Set(),
    likedBy: [],
    comments: [],
    shares: 0,
  }
  reportsOf(company).reports.unshift(report)
  return report
}

/** A recalled report is sent again. */
export const fileAgain = (company: Company, author: Person, id: unknown, sent: Sent): Report =>
  Object.assign(ownReport(company, id, author), sentFields(sent))

const blocOf = (userId: string): string => personBy(userId)?.blocId ?? companies[0].blocId

export const userDetailOf = (userId: string, origin: string) => {
  const {userName = '', avatar = '', phone = '', department = '', position = ''} = personBy(userId) ?? {}
  return {
    id: userId,
    userId,
    userName,
    avatar: avatar ? origin + avatar : null,
    compId: blocOf(userId),
    phoneNumber: phone,
    departmentName: department,
    positionName: position,
  }
}

/** Stored files with their whole addresses. */
export const whole = (files: unknown, origin: string): unknown =>
  JSON.parse(JSON.stringify(files).replaceAll('"/storage/', `"${origin}/storage/`))

export const likesOf = ({likedBy}: Report, origin: string) =>
  likedBy.map(userId => {
    const userDetail = userDetailOf(userId, origin)
    return {fromId: userId, fromName: userDetail.userName, fromAvatar: userDetail.avatar ?? '', userDetail}
  })

export const commentsOf = ({comments}: Report, origin: string) =>
  comments.map(({id, writer, content, time}) => {
    const {userName, avatar} = userDetailOf(writer, origin)
    return {id, fromId: writer, fromName: userName, fromAvatar: avatar ?? '', createTime: timeText(time), content}
  })

const isUpload = ({type}: Field): boolean => type === 'upload'

/** What cards show of the fields, whatever their kind. */
const contentOf = ({fields}: Report) =>
  fields.filter(field => !isUpload(field) && field.fieldVal).map(({titleVal, fieldVal}) => ({title: titleVal, value: fieldVal}))

const head = (report: Report, origin: string) => ({
  id: report.id,
  reportType: report.templateId,
  reportName: templateBy(report.templateId)?.name ?? '',
  userId: report.author,
  userName: userDetailOf(report.author, origin).userName,
  userDetail: userDetailOf(report.author, origin),
  emergency: report.emergency,
  state: report.state,
  createtime: timeText(report.created),
  updatetime: timeText(report.changed),
})

/** As lists show it to a reader. */
export function itemFor(company: Company, report: Report, reader: Person, origin: string) {
  const own = reportsOf(company).of(reader)
  const comments = commentsOf(report, origin)
  const {userName} = userDetailOf(report.author, origin)
  return {
    ...head(report, origin),
    readState: report.readBy.has(reader.userId) ? 2 : 1,
    noticeType: own.silenced.has(report.author) ? 0 : 1,
    detail: {
      report: {userName, templateContentList: contentOf(report)},
      fileList: report.fields
        .filter(isUpload)
        .flatMap(({fieldVal}) => (whole(fieldVal, origin) as {url: string}[]).map(({url}) => ({fileUrl: url}))),
      like: likesOf(report, origin),
      // Their ids and times are told on the report’s own page alone.
      commentList: comments.reverse().map(({fromName, content}) => ({fromName, content})),
      commentNum: comments.length,
      shareCount: report.shares,
    },
  }
}

/** The whole of it, as its own page shows it. */
export function detailFor(report: Report, reader: Person, origin: string) {
  const people = (ids: string[]) => ids.map(userId => ({userDetail: userDetailOf(userId, origin)}))
  const {group, recipients, readBy} = report
  return {
    report: {
      ...head(report, origin),
      templateContent: JSON.stringify(whole(report.fields, origin)),
      commitCycle: templateBy(report.templateId)?.cycle ?? 1,
      reportCycle: report.cycle,
    },
    read: people(recipients.filter(userId => readBy.has(userId))),
    unread: people(recipients.filter(userId => !readBy.has(userId))),
    like: likesOf(report, origin),
    isJoin: group?.members.includes(reader.userId) ? 2 : 1,
    isExistGroup: group ? 2 : 1,
    alreadyExist: group?.applied.has(reader.userId) ? 2 : 1,
    groupId: group?.id,
    groupInfo: group && {name: group.name},
    memberList: people([report.author, ...recipients]).map(member => ({...member, userId: report.author})),
  }
}

/** Whether a word stands anywhere in a report. */
export const holds = (report: Report, word: string): boolean =>
  [personBy(report.author)?.userName, templateBy(report.templateId)?.name, ...contentOf(report).map(({value}) => value)]
    .join('\n')
    .includes(word)
