import type {Person} from '../directory/people.ts'
import {Refusal, Reply, type Act, type Asked, type Calls, type Service} from '../service.ts'
import {leads, rowOf, teamFor, teamsOf} from '../teams/teams.ts'
import {day, dayText, timeText} from '../times.ts'
import {
  commentsOf,
  detailFor,
  fileReport,
  holds,
  itemFor,
  likesOf,
  linkNames,
  ownReport,
  reportFor,
  reportsOf,
  type Report,
} from './reports.ts'

/** What the screens show of something done stands in the answer. */
const told = (message: string) => new Reply({code: 10200, message, data: null})

const sentTo =
  ({userId}: Person) =>
  ({author, recipients}: Report): boolean =>
    author !== userId && recipients.includes(userId)
const writtenBy =
  ({userId}: Person) =>
  ({author}: Report): boolean =>
    author === userId

/** One page of what was found. */
function page<Row>(found: Row[], {pageNum, pageSize}: {pageNum?: unknown; pageSize?: unknown}): Row[] {
  const size = Number(pageSize) || 10
  return found.slice((Number(pageNum) - 1) * size, Number(pageNum) * size)
}

const among = (wanted: unknown[] | undefined, value: unknown): boolean =>
  !wanted?.length || wanted.map(String).includes(String(value))

function list({company, user, body, origin}: Asked, found: Report[]) {
  const {templateIds, tagIds, emergency, dateJoinStart, dateJoinEnd} = body
  const {tagged} = reportsOf(company).of(user)
  const fitting = found.filter(report => {
    const sent = timeText(report.created)
    return (
      among(templateIds, report.templateId) &&
      (!tagIds?.length || tagged.get(report.id)?.some(id => among(tagIds, id))) &&
      (!emergency || report.emergency === Number(emergency)) &&
      (!dateJoinStart || sent >= dateJoinStart) &&
      (!dateJoinEnd || sent <= dateJoinEnd)
    )
  })
  const data = page(fitting, body).map(report => itemFor(company, report, user, origin))
  return {data, total: fitting.length, countUnRead: fitting.filter(({readBy}) => !readBy.has(user.userId)).length}
}

const lists: Calls = {
  'POST /varnel-report/rn/report/getOtherReport'(asked) {
    const {company, user, body} = asked
    const isUnread = ({readBy}: Report) => !readBy.has(user.userId)
    const team = body.teamId && teamsOf(company).find(({id}) => String(id) === String(body.teamId))
    const found = reportsOf(company)
      .reports.filter(sentTo(user))
      .filter(report => among(body.reportUserIds, report.author) && (!team || team.members.includes(report.author)))
      .filter(report => (String(body.readState) === '1' ? isUnread(report) : body.readState !== '2' || !isUnread(report)))
    return list(asked, found)
  },
  'POST /varnel-report/rn/report/getMyReport'(asked) {
    const {company, user, body} = asked
    const found = reportsOf(company)
      .reports.filter(writtenBy(user))
      .filter(({recipients}) => !body.recipients?.length || recipients.some(id => body.recipients.includes(id)))
    return list(asked, found)
  },
  'GET /varnel-report/report/updateReadByUserId'({company, user}) {
    for (const report of reportsOf(company).reports.filter(sentTo(user))) report.readBy.add(user.userId)
    return told('全部设为已读')
  },
  'GET /varnel-report/report/queryListByUId'({company, user, query, origin}) {
    const found = reportsOf(company).reports.filter(sentTo(user)).slice(0, 46)
    const data = page(found, query).map(report => {
      const {detail, userDetail, id, readState, createtime, ...item} = itemFor(company, report, user, origin)
      return {id, readState, createTime: createtime, userDetail, report: {...item, ...detail.report}}
    })
    return {data, total: found.length}
  },
}

const searches: Calls = {
  'GET /varnel-report/report/queryHistorySearch': ({company, user}) => reportsOf(company).of(user).searches,
  'GET /report-manager-service/yqReport/clearHistorySerch'({company, user}) {
    reportsOf(company).of(user).searches = []
    return told('清空成功')
  },
  'GET /report-manager-service/yqReport/queryAllReport'({company, user, query, origin}) {
    const word = query.keyword ?? ''
    const own = reportsOf(company).of(user)
    // Each letter is searched for. What the next one makes longer isn't worth keeping.
    if (word) own.searches = [...own.searches.filter(old => !word.startsWith(old)), word].slice(-10)
    const teams = teamsOf(company).filter(({members, name}) => members.includes(user.userId) && name.includes(word))
    const found = reportsOf(company).reports.filter(
      report => (writtenBy(user)(report) || sentTo(user)(report)) && holds(report, word),
    )
    return {
      data: {
        teamList: page(teams, query).map(team => rowOf(team, user)),
        teamTotal: teams.length,
        allReport: page(found, query).map(report => ({
          ...itemFor(company, report, user, origin),
          type: writtenBy(user)(report) ? 1 : 2,
        })),
        total: found.length,
      },
    }
  },
}

const links: Calls = {
  'GET /report-manager-service/yqReportAppConfig/getUserMsgConfig'({company, user, origin}) {
    const {shownLinks, hiddenLinks} = reportsOf(company).of(user)
    const link = (appPath: string) => ({
      appPath,
      appName: linkNames[appPath],
      h5Url: `${origin}/${appPath}`,
      appId: `app-${appPath}`,
    })
    return {inUsedList: shownLinks.map(link), unUsedList: hiddenLinks.map(link)}
  },
  'POST /report-manager-service/yqReportAppConfig/updateUserMsgConfig'({company, user, body}) {
    const paths = (all: {appPath: string}[]) => all.map(({appPath}) => appPath)
    Object.assign(reportsOf(company).of(user), {shownLinks: paths(body.inUsedList), hiddenLinks: paths(body.unUsedList)})
  },
}

/** The report before or after another one in a list, as the detail page turns over. */
function beside({company, user, body}: Asked, report: Report): Report {
  if (!body.dataType) return report
  const all = reportsOf(company).reports.filter(body.queryType === 1 ? writtenBy(user) : sentTo(user))
  const found = all[all.indexOf(report) + (body.dataType === 'pre' ? -1 : 1)]
  if (!found) throw new Refusal(10404, '没有更多汇报了')
  return found
}

const reading: Calls = {
  'POST /varnel-report/rn/report/getReportById'(asked) {
    const {company, user, body, origin} = asked
    const report = beside(asked, reportFor(company, body.id, user))
    if (report.author !== user.userId) report.readBy.add(user.userId)
    return detailFor(report, user, origin)
  },

  'POST /varnel-report/like/addLike'({company, user, body}) {
    const report = reportFor(company, body.typeId, user)
    report.likedBy = [...new Set([...report.likedBy, user.userId])]
    return told('点赞成功')
  },
  'POST /varnel-report/like/deleteLikeNumById'({company, user, body}) {
    const report = reportFor(company, body.typeId, user)
    report.likedBy = report.likedBy.filter(id => id !== user.userId)
    return told('取消点赞成功')
  },
  'GET /varnel-report/like/getLikeNumByTypeId': ({company, user, query, origin}) =>
    likesOf(reportFor(company, query.typeId, user), origin),

  'GET /varnel-report/commentsInfo/getCommentsInfoByTypeId': ({company, user, query, origin}) =>
    commentsOf(reportFor(company, query.typeId, user), origin).reverse(),
  'POST /varnel-report/commentsInfo/addCommentsInfo'({company, user, body}) {
    const comment = {id: company.nextId(), writer: user.userId, content: body.content, time: Date.now()}
    reportFor(company, body.typeId, user).comments.push(comment)
    return told('评论成功')
  },
  'POST /varnel-report/commentsInfo/deleteComment'({company, user, body}) {
    const report = reportsOf(company).reports.find(({comments}) => comments.some(({id}) => id === body.id))
    const comment = report?.comments.find(({id}) => id === body.id)
    if (!report || comment?.writer !== user.userId) throw new Refusal(10403, '只能删除自己的评论')
    report.comments = report.comments.filter(one => one !== comment)
    return told('删除成功')
  },

  'POST /report-manager-service/yqReportShare/shareReport'({company, user, body}) {
    reportFor(company, body.reportId, user).shares += 1
    return told('分享成功')
  },
  'POST /report-manager-service/report/notice/switchUserNoticeV2'({company, user, body}) {
    const {silenced} = reportsOf(company).of(user)
    if (body.noticeType === 1) silenced.delete(body.noticeUserId)
    else silenced.add(body.noticeUserId)
    return told(body.noticeType === 1 ? '已开启通知' : '已关闭通知')
  },

  'POST /varnel-report/report/recallReport'({company, user, body}) {
    const report = ownReport(company, body.id, user)
    if (Date.now() - report.changed >= day) throw new Refusal(10400, '超过24小时的汇报不能撤回')
    Object.assign(report, {state: 0, changed: Date.now()})
    return told('撤回成功')
  },
  'POST /varnel-report/report/delRecallReport'({company, user, body}) {
    const report = ownReport(company, body.id, user)
    if (report.state !== 0) throw new Refusal(10400, '请先撤回汇报')
    const all = reportsOf(company).reports
    all.splice(all.indexOf(report), 1)
    return told('删除成功')
  },

  'GET /report-manager-service/report/team/getUserIsExit': ({company, user, query}) => ({
    UserIsExitVO: teamsOf(company)
      .filter(team => leads(team, user))
      .map(({id, name, members}) => ({teamId: id, teamName: name, isExit: members.includes(query.targetUserId ?? '')})),
  }),
  'POST /varnel-report/team/insertTeamNumber'({company, user, body}) {
    for (const id of body.teamId) teamFor(teamsOf(company), id, user, leads).members.push(body.userId)
    return told('已加入团队')
  },

  'POST /varnel-report/report/saveGroup'({company, user, body}) {
    const report = reportFor(company, body.reportId, user)
    if (report.group) throw new Refusal(10400, '该汇报已有群聊')
    report.group = {id: `g${company.nextId()}`, name: body.groupName, members: body.ids.split(','), applied: new Set()}
    return told('群聊创建成功')
  },
  'POST /report-manager-service/yqReport/applyJoin'({company, user, body}) {
    reportFor(company, body.reportId, user).group?.applied.add(user.userId)
    return told('申请已提交')
  },
}

const tagsOf = ({company, user}: Pick<Asked, 'company' | 'user'>) => reportsOf(company).of(user)

const nameOf = (tagValue: string): string => {
  if (!tagValue.trim()) throw new Refusal(10400, '标签名称不能为空')
  return tagValue.trim()
}

const tags: Calls = {
  'GET /varnel-report/report/tag/queryTagByUserId': asked => tagsOf(asked).tags,
  'GET /varnel-report/report/tag/queryTagByUserIdAndReport'(asked) {
    const {tags: all, tagged} = tagsOf(asked)
    return all.filter(({tagId}) => tagged.get(Number(asked.query.reportId))?.includes(tagId))
  },
  'POST /report-manager-service/yqReport/addReportTag'(asked) {
    const ids = asked.body.tagList.map(({tagId}: {tagId: number}) => tagId)
    tagsOf(asked).tagged.set(reportFor(asked.company, asked.body.id, asked.user).id, ids)
    return told('保存成功')
  },
  'POST /varnel-report/report/tag/editTag'(asked) {
    const own = tagsOf(asked)
    const kept = new Set(asked.body.tagList.map(({tagId}: {tagId: number}) => tagId))
    own.tags = own.tags.filter(({tagId}) => kept.has(tagId))
    return told('保存成功')
  },
  'POST /report-manager-service/report/tag/addTag'(asked) {
    tagsOf(asked).tags.push({tagId: asked.company.nextId(), tagValue: nameOf(asked.body.tagValue), colour: 'blue'})
    return told('新增成功')
  },
  'POST /report-manager-service/report/tag/updateTag'(asked) {
    const tag = tagsOf(asked).tags.find(({tagId}) => tagId === asked.body.tagId)
    if (tag) tag.tagValue = nameOf(asked.body.tagValue)
    return told('修改成功')
  },
}

/** What colleagues do with reports. */
const acts: Record<string, Act> = {
  /** to `to`, as a rule the user */
  sendReport(company, person, {to = company.people[0]!.userId, text = '今天一切顺利。'}) {
    const templateContent = JSON.stringify([{type: 'textarea', fieldName: 'field_1', titleVal: '今日完成工作', fieldVal: text}])
    const reportDate = dayText(Date.now())
    const copiers = [{copierUserId: to}]
    return {id: fileReport(company, person, {templateId: 't1', templateContent, reportDate, emergency: 1, copiers}).id}
  },
  recallReport(company, person, {id}) {
    ownReport(company, id, person).state = 0
  },
  commentReport(company, person, {id, text}) {
    const report = reportsOf(company).reports.find(one => one.id === id)
    report?.comments.push({id: company.nextId(), writer: person.userId, content: text, time: Date.now()})
  },
}

export const reports: Service = {
  calls: {...lists, ...searches, ...links, ...reading, ...tags},
  acts,
}
