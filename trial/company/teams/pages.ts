/*
 * Builds the HTML pages of the report and team screens, and the table that maps a path to each.
 * Pages read the kept teams and reports of the asking company and change nothing themselves. Where
 * a step has to go on in the app, a page offers a button whose JSON text names the next screen in
 * `h5Type`. Pages that depend on who is asking answer with one shared notice when no user came
 * along.
 */
import {personBy} from '../directory/people.ts'
import {reportsOf} from '../reports/reports.ts'
import {telling, webPage, type WebPage} from '../service.ts'
import {day, dayText} from '../times.ts'
import {runs, teamsOf} from './teams.ts'
import {templateBy, templates} from './templates.ts'

const lost = webPage('登录凭证已失效', ['<p>请返回后重新打开。</p>'])

/**
 * The two ids are easily swapped: `id` in the message carries the template, while `reportTypeId`
 * carries the number of the report itself.
 */
const read = (reportTypeId: number, templateId: string): string =>
  telling('查看', JSON.stringify({h5Type: 'reportScheduleDetail', id: templateId, reportTypeId, title: 'mine', fromType: 2}))

/** The report calendar: for each of the last days a report can be read, or written and sent to the leader of a team. */
const calendar: WebPage = ({company, user, origin}) => {
  if (!user) return lost
  // The first team that the user belongs to without leading it, so nobody is proposed as their own
  // recipient. There is none for somebody who leads all their teams.
  const team = teamsOf(company).find(one => one.members.includes(user.userId) && one.leader !== user.userId)
  const leader = team && personBy(team.leader)
  // Stays undefined without such a team or a known leader; spreading it below then adds no
  // recipient to the message.
  const proposal = leader && {
    calenderuserId: leader.userId,
    calenderUserName: leader.userName,
    calenderAvatar: leader.avatar && origin + leader.avatar,
  }
  const {id = ''} = templates[0] ?? {}
  // Seven rows, today first: `at` 0 is today and `at` 6 is six days back.
  const rows = Array.from({length: 7}, (_, at) => {
    const reportDate = dayText(Date.now() - at * day)
    // A daily report keeps its day as text in `cycle`, so it is found only if that text equals
    // what `dayText` gives.
    const report = reportsOf(company).reports.find(
      one => one.author === user.userId && one.templateId === id && one.cycle === reportDate,
    )
    const write = telling('写日报', JSON.stringify({h5Type: 'reportSchedule', id, reportDate, ...proposal}))
    return `<tr><td>${reportDate}</td><td>${report ? read(report.id, id) : write}</td></tr>`
  })
  return webPage(`${user.userName}的汇报日历`, [`<table>${rows.join('')}</table>`])
}

const history: WebPage = ({company, user}) => {
  if (!user) return lost
  const own = reportsOf(company).reports.filter(({author}) => author === user.userId)
  // Takes the first twelve in the order in which the reports are kept; nothing is sorted here.
  return webPage(
    `${user.userName}的历史汇报`,
    own.slice(0, 12).map(({id, templateId, cycle}) => `<p>${templateBy(templateId)?.name} ${cycle} ${read(id, templateId)}</p>`),
  )
}

/** Chooses a template, as the app's own sheet does. */
const write: WebPage = ({user}) =>
  user
    ? webPage(
        '写汇报',
        templates.map(({id, name}) => telling(name, JSON.stringify({h5Type: 'reportSchedule', id}))),
      )
    : lost

/** The figures behind those in a report. */
const business: WebPage = ({query, path}) =>
  webPage(path.list === 'add' ? '新增记录' : '行为记录', [
    `<p>${query.startTime?.slice(0, 10)} 至 ${query.endTime?.slice(0, 10)}</p>`,
    `<small>${query.token?.startsWith('crm-') ? (query.include === '1' ? '含下属' : '仅自己') : '请登录'}</small>`,
  ])

/** Statistics of the teams that somebody runs. Their details draw a title bar of their own. */
const teamReport: WebPage = ({company, user}) => {
  if (!user) return lost
  const rows = teamsOf(company).filter(team => runs(team, user))
  return webPage('团队汇报统计', [
    ...rows.map(({name, members}) => `<p>${name}：应提交${members.length}人</p>`),
    telling('统计详情', JSON.stringify({h5Type: 'statisticsDetail'})),
    telling('返回统计', JSON.stringify({h5Type: 'teamReport'})),
  ])
}

const statisticsDetail: WebPage = ({user, query}) => {
  if (!user) return lost
  // The dates default to empty text so that `slice` also works when the query leaves them out.
  const {teamNames, teamType, dateStart = '', dateEnd = '', templateName} = query
  return webPage(`${teamNames} ${templateName}`, [
    `<p>${dateStart.slice(0, 10)} 至 ${dateEnd.slice(0, 10)}</p>`,
    `<small>${teamType === '1' ? '我负责的团队' : '我参与的团队'}</small>`,
  ])
}

/** Is saved by the app's title bar, and then closes. */
const editApps: WebPage = () =>
  webPage('编辑应用', [`<script>const receiveMessage = () => tell('{"h5Type":"moreTemplate"}')</script><p>拖动调整顺序</p>`])

/**
 * `history` serves two paths. What stands in place of `:list` reaches `business` as `path.list`,
 * where `add` picks another title.
 */
export const pages: Record<string, WebPage> = {
  '/reportSchedule': calendar,
  '/teamReport': teamReport,
  '/statisticsDetail': statisticsDetail,
  '/reportSort': write,
  '/historyReport': history,
  '/collect': history,
  '/editApps': editApps,
  '/crm/:list': business,
}
