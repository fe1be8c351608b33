import {create} from 'zustand'
import {useShallow} from 'zustand/react/shallow'
import {officeKind} from '../../text/fileKinds'
import {idOf, numberOf, recordOf, recordsOf, textOf, wordOf} from '../../text/json'
import {extensionOf} from '../../text/names'
import {firstFieldIn, readComments, readLikes, type Comment, type Id, type Like} from '../records'

/*
 * Reports live once, here: what is done with one shows on every card and page, also behind another page of the host.
 * Lists keep ids. One of unread reports gets shorter by reading, so `renew` lays the first page over it, and the rows
 * below stay where they are.
 */

/** the `state` of a report that its author has taken back */
export const recalled = 0

/** A report as its cards show it, and as every page that acts on it needs it. */
export type Report = {
  id: Id
  templateId: Id
  name: string
  /** 0 recalled, 1 late, otherwise in time */
  state: number
  emergency: number
  isUnread: boolean
  /** It was tapped on, and loses its mark at once. A report that doesn't come is still to be read. */
  isOpened: boolean
  /** whether the user is told of this author's reports */
  notifies: boolean
  author: {userId: string; name: string; avatar: string; companyId: string}
  createtime: string
  updatetime: string
  firstField?: {title: string; value: string}
  pictures: string[]
  likes: Like[]
  comments: Comment[]
  commentCount: number
  shareCount: number
}

/** What the feed and the detail page tell alike. */
function commonOf(report: Record<string, unknown>) {
  const {avatar, compId, userName} = recordOf(report.userDetail)
  return {
    id: idOf(report.id),
    templateId: idOf(report.reportType),
    name: textOf(report.reportName),
    state: numberOf(report.state),
    emergency: numberOf(report.emergency),
    author: {
      userId: wordOf(report.userId),
      name: textOf(report.userName) || textOf(userName),
      avatar: textOf(avatar),
      companyId: wordOf(compId),
    },
    createtime: textOf(report.createtime),
    updatetime: textOf(report.updatetime),
  }
}

export function fromFeed(item: Record<string, unknown>): Report {
  const detail = recordOf(item.detail)
  return {
    ...commonOf(item),
    isUnread: numberOf(item.readState) === 1,
    isOpened: false,
    notifies: numberOf(item.noticeType) === 1,
    firstField: firstFieldIn(detail.report),
    pictures: recordsOf(detail.fileList)
      .map(({fileUrl}) => textOf(fileUrl))
      .filter(url => officeKind(extensionOf(url)) === 'image'),
    likes: readLikes(detail.like),
    comments: readComments(detail.commentList),
    commentCount: numberOf(detail.commentNum),
    shareCount: numberOf(detail.shareCount),
  }
}

const useReports = create<Record<string, Report>>(() => ({}))
const blank = fromFeed({})

/** When something was last done here, in steps of `time`: a field of a report changed, or the whole of it deleted. */
const changes = new Map<string, number>()
let time = 0
const isDoneSince = (then: number, id: Id, field = ''): boolean => (changes.get(`${id} ${field}`) ?? 0) > then
/** when the present user came */
let begun = 0

/** The reports that any page knows, by their ids. */
export const Reports = {
  get: (id: Id): Report | undefined => useReports.getState()[id],
  useReport: (id: Id): Report | undefined => useReports(reports => reports[id]),
  /** Those of a list that weren't deleted. */
  useKnown: (ids: Id[]): Id[] => useReports(useShallow(reports => ids.filter(id => reports[id]))),

  /** To be noted when reports are asked for, and told when they come. */
  time: (): number => time,

  /**
   * What was done with a report after the server was asked for it is newer than the answer, which tells the rest. What it
   * told another user holds for nobody else.
   */
  learn(reports: Report[], askedAt = time): void {
    if (askedAt < begun) return
    const fresh = reports.filter(({id}) => !isDoneSince(askedAt, id))
    const merged = fresh.map(report => {
      const newer = Object.entries(Reports.get(report.id) ?? {}).filter(([field]) => isDoneSince(askedAt, report.id, field))
      return [report.id, {...report, ...Object.fromEntries(newer)}]
    })
    useReports.setState(Object.fromEntries(merged))
  },

  /** The detail page knows less of a report than its card, but it may be the first to know it. */
  learnDetail(data: Record<string, unknown>, askedAt: number): void {
    if (askedAt < begun) return
    const report = commonOf(recordOf(data.report))
    const {state, updatetime} = report
    const news = {state, updatetime, likes: readLikes(data.like)}
    Reports.learn([{...blank, ...report, ...Reports.get(report.id), ...news}], askedAt)
    // By its answer the server has marked it as read.
    Reports.patch(report.id, {isUnread: false})
  },

  patch(id: Id, fields: Partial<Report>): void {
    const report = Reports.get(id)
    if (!report) return
    time += 1
    for (const field of Object.keys(fields)) changes.set(`${id} ${field}`, time)
    useReports.setState({[id]: {...report, ...fields}})
  },

  remove(id: Id): void {
    changes.set(`${id} `, (time += 1))
    const {[id]: _, ...others} = useReports.getState()
    useReports.setState(others, true)
  },

  /** Another user has logged in. */
  forget(): void {
    begun = time += 1
    useReports.setState({}, true)
  },
}
