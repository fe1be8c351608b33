import type {Outcome} from '../../http/envelope'
import {useShareSheet} from '../../office/ShareSheet'
import type {Person} from '../../people/person'
import {useConfirm} from '../../ui/overlays/drawers'
import {useMenu} from '../../ui/overlays/menu'
import {useOverlays} from '../../ui/overlays/overlays'
import {useWaiting} from '../../ui/overlays/waiting'
import {useOpenPage} from '../openPage'
import {usePickPeople} from '../pickPeople'
import type {Id} from '../records'
import {ReportSessionStore} from '../session'
import * as actions from './actions'
import {useTeamsToJoin} from './ReportJoinTeamModal'
import {Reports} from './reports'

/** What can be done with a report, wherever it stands. Each action says how it ended. */
export function useReportActions() {
  const {toast} = useOverlays()
  const confirm = useConfirm()
  const openShare = useShareSheet<Person>()
  const pickPeople = usePickPeople()
  const waitFor = useWaiting()

  function tell(outcome: Outcome | undefined): boolean {
    if (outcome?.message) toast(outcome.message)
    return outcome?.done ?? false
  }

  /** For what runs while nothing else on the screen says so. */
  const run = async (action: Promise<Outcome | undefined>): Promise<boolean> => tell(await waitFor(action))

  return {
    tell,
    run,
    /** With `low` the colleagues are chosen in a lower drawer, as in the host's channel. */
    share: (id: Id, low = false): Promise<void> =>
      openShare({
        me: ReportSessionStore.userInfo.userId,
        pick: given => pickPeople({given, low}),
        send: async (people, message) => tell(await actions.share(id, people, message)),
      }),
    /** Tells whether the report is recalled now. */
    recall: async (id: Id): Promise<boolean> => (await confirm('您确定要撤回该汇报吗？')) && run(actions.recall(id)),
    remove: async (id: Id): Promise<boolean> => (await confirm('您确定要删除该汇报吗？')) && run(actions.remove(id)),
  }
}

/** The menu of a card: about the author of somebody's report, or about the user's own. */
export function useCardMenu(from: string): (id: Id) => Promise<void> {
  const menu = useMenu()
  const open = useOpenPage()
  const pickTeams = useTeamsToJoin()
  const {run, recall, remove} = useReportActions()

  return async id => {
    const report = Reports.get(id)
    if (!report) return
    const {author, notifies, templateId} = report
    const entries = [
      ...(actions.may.followAuthor(from) ? (['拉ta进团队', notifies ? '不通知我' : '通知我'] as const) : []),
      ...(actions.may.recall(report, from) ? (['撤回'] as const) : []),
      ...(actions.may.change(report, from) ? (['修改', '删除'] as const) : []),
    ]
    const chosen = await menu(...entries)
    if (chosen === '拉ta进团队') {
      const teams = await pickTeams(author.userId)
      if (teams) await run(actions.joinTeams(id, teams))
    }
    if (chosen === '通知我' || chosen === '不通知我') await run(actions.toggleNotice(id))
    if (chosen === '撤回') await recall(id)
    if (chosen === '修改') open('ReportSort', {templateId: String(templateId), reportId: id, entryType: 'recall'})
    if (chosen === '删除') await remove(id)
  }
}
