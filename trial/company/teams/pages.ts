import {personBy} from '../directory/people.ts'
import {telling, webPage, type WebPage} from '../service.ts'
import {runs, teamsOf} from './teams.ts'
import {templates} from './templates.ts'

const day = 86_400_000
const dayText = (ms: number): string => new Date(ms + 8 * 3_600_000).toISOString().slice(0, 10)
const lost = webPage('登录凭证已失效', ['<p>请返回后重新打开。</p>'])

/** The report calendar: a report can be written for each of the last days. */
const calendar: WebPage = ({company, user, origin}) => {
  if (!user) return lost
  const team = teamsOf(company).find(one => one.members.includes(user.userId) && one.leader !== user.userId)
  const leader = team && personBy(team.leader)
  const proposal = leader && {
    calenderuserId: leader.userId,
    calenderUserName: leader.userName,
    calenderAvatar: leader.avatar && origin + leader.avatar,
  }
  const days = Array.from({length: 5}, (_, at) => dayText(Date.now() - at * day))
  const [daily] = templates
  return webPage(`${user.userName}的汇报日历`, [
    '<table>',
    ...days.map(reportDate => {
      const write = {h5Type: 'reportSchedule', id: daily!.id, reportDate, ...proposal}
      return `<tr><td>${reportDate}</td><td>${telling('写日报', JSON.stringify(write))}</td></tr>`
    }),
    '</table>',
  ])
}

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
  const {teamNames, teamType, dateStart = '', dateEnd = '', templateName} = query
  return webPage(`${teamNames} ${templateName}`, [
    `<p>${dateStart.slice(0, 10)} 至 ${dateEnd.slice(0, 10)}</p>`,
    `<small>${teamType === '1' ? '我负责的团队' : '我参与的团队'}</small>`,
  ])
}

export const pages = {'/reportSchedule': calendar, '/teamReport': teamReport, '/statisticsDetail': statisticsDetail}
