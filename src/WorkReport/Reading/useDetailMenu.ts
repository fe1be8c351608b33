import {call} from '../../device/host'
import {useLeave} from '../../hostpage/hooks'
import {eachOnce, takeOut} from '../../people/choice'
import type {Person} from '../../people/person'
import {useConfirm} from '../../ui/overlays/drawers'
import {useMenu} from '../../ui/overlays/menu'
import {useOverlays} from '../../ui/overlays/overlays'
import {useCover, useWaiting} from '../../ui/overlays/waiting'
import {useReportNavigation} from '../navigation'
import {usersIn, type ReportDetail} from '../records'
import {hasChat, joinChat, may, startChat} from './actions'
import type {DetailPage} from './detailPage'
import {useChatPlan} from './ReportJoinGroupModal'
import {Reports} from './reports'
import {useReportActions} from './useReportActions'

type ChatEntry = '进入群聊' | '加入群聊' | '创建群聊'

/** What the user can do with the report's group chat. */
function chatEntry(detail: ReportDetail): ChatEntry {
  if (Number(detail.isJoin) === 2) return '进入群聊'
  return hasChat(detail) ? '加入群聊' : '创建群聊'
}

/** Everybody whom a report is about, once; its author comes last. */
function peopleOf({memberList, report}: ReportDetail): readonly Person[] {
  const author = usersIn([report])
  return eachOnce([...takeOut(usersIn(memberList), author), ...author])
}

/** The menu of a report's own page. `from` is the list that it was opened from. */
export function useDetailMenu(page: DetailPage, from: string): () => Promise<void> {
  const menu = useMenu()
  const confirm = useConfirm()
  const planChat = useChatPlan()
  const leave = useLeave()
  const navigation = useReportNavigation()
  const [waitFor, cover] = [useWaiting(), useCover()]
  const {toast} = useOverlays()
  const {run, share, recall} = useReportActions()

  async function createChat(detail: ReportDetail): Promise<void> {
    await planChat({
      proposed: peopleOf(detail),
      async start(name, members) {
        const question = '您确定要对该汇报中所有相关人员发起群聊，并成为群主吗？'
        if (!(await confirm(question)) || !(await run(startChat(detail.report.id, members, name)))) return false
        // Until the page knows of the chat its menu would offer to start another one.
        await waitFor(page.load())
        return true
      },
    })
  }

  async function askToJoin({report, alreadyExist}: ReportDetail): Promise<void> {
    const hasAsked = Number(alreadyExist ?? 1) !== 1
    const question = hasAsked ? '你已申请、待管理通过，请问是否需要再次申请？' : '您确定要加入该汇报所创建的群组吗？'
    if (await confirm(question)) await run(joinChat(report.id))
  }

  const chats: Record<ChatEntry, (detail: ReportDetail) => unknown> = {
    创建群聊: createChat,
    加入群聊: askToJoin,
    进入群聊: ({groupId}) => call('VrnReportModule', 'callEnterGroupChat', String(groupId)),
  }
  /** Somebody may have started one since the page was loaded, and nobody shall start a second one. */
  async function openChat(entry: ChatEntry): Promise<void> {
    const isKnown = entry !== '创建群聊' || (await cover(page.load()))
    const {detail, failure} = page.store.getState()
    if (isKnown && detail) await chats[chatEntry(detail)](detail)
    else if (failure?.unsaid) toast(failure.unsaid)
  }

  return async () => {
    const {id, detail} = page.store.getState()
    const report = Reports.get(id)
    if (!report || !detail) return
    const chosen = await menu(...(may.recall(report, from) ? (['撤回'] as const) : []), '分享', chatEntry(detail))
    if (chosen === '分享') return share(id)
    // A page that holds nothing else stays.
    if (chosen === '撤回') return (await recall(id)) && navigation.canGoBack() ? leave() : undefined
    if (chosen) await openChat(chosen)
  }
}
