import type {Company} from '../company.ts'
import {personBy, type Person} from '../directory/people.ts'
import {Refusal, stateOf, type Act, type Calls} from '../service.ts'
import {hour, timeText} from '../times.ts'
import {groupFor, groupsOf, leaders, nameOf, type Group} from './groups.ts'

type Notice = {
  id: number
  groupId: string
  userId: string
  time: number
  top: number
  sign: number
  allRead: number
  content: string
  read: string[]
  /** whose signature lies where */
  signed: Record<string, string>
}

const mustSign = 20001

const pictureOf = (number: number) => {
  const url = `/storage/scenes/${number}.jpg?x-oss-process=image/format,png`
  return {url, params: {body: {filename: `${number}.jpg`, width: 1200, height: 900, url}}}
}

const files = [
  ['季度总结.pdf', 18_400],
  ['会议纪要.txt', 2_300],
].map(([filename, filesize], at) => ({
  body: {uuid: `file-${at}`, url: `/storage/files/${encodeURIComponent(String(filename))}`, filename, filesize},
}))

const contentOf = (word: string, pic: unknown = [], attached: unknown = null): string =>
  JSON.stringify({pic, word, quillContent: `<p>${word}</p>`, files: attached})

const readers = (group: Group, many: number): string[] => group.members.filter(id => id !== 'u1001').slice(0, many)

const signatureOf = (userId: string): string => `/storage/signatures/${userId.slice(1)}.png`

function makeNotices(company: Company): Notice[] {
  const [team, project, everybody] = groupsOf(company) as [Group, Group, Group]
  const now = Date.now()
  let last = 200
  const notice = (group: Group, hoursAgo: number, by: string, content: string, more: Partial<Notice> = {}): Notice => ({
    id: (last += 1),
    groupId: group.id,
    userId: personBy(by)!.userId,
    time: now - hoursAgo * hour,
    top: 0,
    sign: 0,
    allRead: 0,
    content,
    read: readers(group, 9),
    signed: {},
    ...more,
  })
  const signatures = (people: string[]) => Object.fromEntries(people.map(id => [id, signatureOf(id)]))
  return [
    notice(
      team,
      700,
      '陈志远',
      contentOf('发布会定于三月十八日下午两点，地点：滨江会展中心三楼。请各小组提前一天完成布置，并于当天中午十二点到场签到。', [
        pictureOf(3),
        pictureOf(8),
      ]),
      {top: 1},
    ),
    notice(team, 3, '林晓彤', contentOf('参会人员名单和座位安排见附件，如有调整请在今天下班前告诉我。', [], files)),
    notice(team, 26, '王建国', contentOf('新品保密协议：发布会之前，请勿向任何外部人员透露产品名称、价格和外观。'), {
      sign: 1,
      signed: signatures(readers(team, 6)),
    }),
    notice(team, 60, '陈志远', contentOf('考勤制度更新，请知悉。'), {
      sign: 1,
      signed: signatures(['u1001', ...readers(team, 14)]),
    }),
    // Written by an older app, which wrapped its lists more than once.
    notice(
      team,
      400,
      '林晓彤',
      contentOf('海报投票结果：A 方案 <12 票>，B 方案 & C 方案各 4 票。', JSON.stringify(JSON.stringify([pictureOf(5)]))),
    ),
    notice(team, 900, '王建国', '{"word":'),
    notice(project, 50, '林晓彤', contentOf('', [pictureOf(12)])),
    notice(everybody, 12, '王建国', contentOf('春节放假安排：二月十五日至二十三日放假，共九天。祝大家新年快乐！')),
  ]
}

const noticesOf = stateOf(company => ({all: makeNotices(company)}))

/** Who has read it. What has to be signed is read by signing. */
const readBy = ({sign, read, signed}: Notice): string[] => (sign ? Object.keys(signed) : read)

const recordOf = (notice: Notice, user: Person, origin: string) => ({
  id: notice.id,
  groupId: notice.groupId,
  userId: notice.userId,
  userName: nameOf(notice.userId),
  createTime: timeText(notice.time).slice(0, 16),
  top: notice.top,
  sign: notice.sign,
  allRead: notice.allRead,
  selfRead: readBy(notice).includes(user.userId),
  readCount: readBy(notice).length,
  signPic: notice.signed[user.userId] && origin + notice.signed[user.userId],
  content: notice.content.replaceAll('"/storage/', `"${origin}/storage/`),
})

function noticeFor(company: Company, id: unknown, user: Person, roles?: typeof leaders): Notice {
  const notice = noticesOf(company).all.find(one => String(one.id) === String(id))
  if (!notice) throw new Refusal(10404, '该公告已被删除')
  groupFor(company, notice.groupId, user, roles)
  return notice
}

const ofGroup = (company: Company, groupId: string): Notice[] =>
  noticesOf(company)
    .all.filter(notice => notice.groupId === groupId)
    .sort((one, other) => other.top - one.top || other.time - one.time)

const kept = ({content, top, sign, allRead}: any) => ({content, top, sign, allRead})

export const noticeCalls: Calls = {
  'POST /kavo-im/group/affiche/getList': ({company, user, body, origin}) => {
    groupFor(company, body.groupId, user)
    const notices = ofGroup(company, body.groupId)
    return notices.length > 0 ? notices.map(notice => recordOf(notice, user, origin)) : null
  },
  'GET /kavo-im/group/affiche/getLastAffiche': ({company, user, query, origin}) => {
    groupFor(company, query.groupId, user)
    const newest = ofGroup(company, query.groupId!).sort((one, other) => other.time - one.time)[0]
    return newest && recordOf(newest, user, origin)
  },
  'GET /im-control/group/affiche/getById': ({company, user, query, origin}) => {
    const notice = noticeFor(company, query.id, user)
    if (notice.sign && !notice.signed[user.userId]) throw new Refusal(mustSign, '请先签署公告')
    return recordOf(notice, user, origin)
  },
  'POST /im-control/group/affiche/save': ({company, user, body}) => {
    groupFor(company, body.groupId, user, leaders)
    const own = {id: company.nextId(), groupId: body.groupId, userId: user.userId, time: Date.now(), read: [], signed: {}}
    noticesOf(company).all.push({...own, ...kept(body)})
  },
  'POST /im-control/group/affiche/update': ({company, user, body}) => {
    const notice = noticeFor(company, body.id, user, leaders)
    if (notice.sign) throw new Refusal(10403, '签署公告不允许修改')
    Object.assign(notice, kept(body), {read: []})
  },
  'POST /im-control/group/affiche/top': ({company, user, body}) => {
    noticeFor(company, body.id, user, leaders).top = body.top
  },
  'POST /im-control/group/affiche/delete': ({company, user, body}) => {
    const notice = noticeFor(company, body.id, user, leaders)
    const state = noticesOf(company)
    state.all = state.all.filter(one => one !== notice)
  },
  'POST /im-control/group/affiche/clearNotice': () => null,
  'POST /im-control/group/affiche/read': ({company, user, body}) => {
    const {sign, read} = noticeFor(company, body.afficheId, user)
    if (!sign && !read.includes(user.userId)) read.push(user.userId)
  },
  'POST /im-control/group/affiche/getRead': ({company, user, body}) => {
    const notice = noticeFor(company, body.afficheId, user)
    const read = readBy(notice)
    const people = (ids: string[]) => ids.map(id => ({id: `r-${id}`, userId: id, userName: nameOf(id)}))
    return {
      read: people(read),
      unread: people(groupFor(company, notice.groupId, user).members.filter(id => !read.includes(id))),
    }
  },
}

/** On the host's own page somebody signs a notice with a finger. */
export const signNotice: Act = (company, person, {id}) => {
  noticeFor(company, id, person).signed[person.userId] = signatureOf(person.userId)
}
