import {createStore, useStore} from 'zustand'
import {AppEvents} from '../../hostpage/appEvents'
import {Failure, type Answer, type Outcome} from '../../http/envelope'
import {isGone, settled} from '../../http/settled'
import type {Person} from '../../people/person'
import {createQueue} from '../../tasks/queue'
import {ReportApi} from '../api'
import type {Id} from '../records'
import {ReportSessionStore} from '../session'
import {bodyOf, roleIn, teamOf, type Team, type TeamRule} from './teams'

/** `failure` says why the server last gave no team. */
type TeamState = {team?: Team; failure?: Failure}
type Change = (team: Team) => Team

/**
 * One team that exists. Changes follow one another, each on the team as the server holds it by then: a save replaces
 * all of it, and would undo what others have changed since the page was opened.
 */
export function createTeamPage(teamId: Id) {
  const store = createStore<TeamState>(() => ({}))
  const inTurn = createQueue()
  const me = () => ReportSessionStore.userInfo
  const {userId: owner} = me()

  /** as the server was last heard to hold it */
  let held: Team | undefined
  /** what the user has changed and the server hasn't answered yet: on a slow line it shows at once */
  let changes: readonly Change[] = []
  const show = (): void => store.setState({team: held && changes.reduce((team, next) => next(team), held)})

  let reads = 0

  /** The newest one counts: on a dead line an older one may take its time, and nobody waits for it. */
  async function read(): Promise<Team | Failure> {
    const mine = (reads += 1)
    store.setState({failure: undefined})
    const reply = await ReportApi.getTeamDetail({userId: me().userId, id: teamId})
    const found = reply.done && reply.data ? teamOf(reply.data) : new Failure(reply)
    // The lists still show a team that is gone, or that the user was taken out of.
    if (found instanceof Failure && !reply.lost) AppEvents.$emit('EventAddTeamType', {})
    if (mine !== reads) return found
    if (found instanceof Failure) store.setState({failure: found})
    else {
      held = found
      show()
    }
    return found
  }

  const act = (send: (team: Team) => Promise<Answer>, then: () => Promise<unknown> = read): Promise<Outcome | undefined> =>
    inTurn(async () => {
      const team = await read()
      if (team instanceof Failure) return {done: false, message: team.unsaid}
      // Whoever has logged in meanwhile changes nothing for the user before them.
      if (me().userId !== owner) return undefined
      const reply = await send(team)
      // It may have been done though its answer was lost, and a refusal often means that others have changed the team.
      AppEvents.$emit('EventAddTeamType', {})
      await (reply.done ? then() : read())
      return reply
    })

  const deleteRule = (id: Id) => ReportApi.deleteTask({userId: me().userId, id})

  return {
    store,
    load: read,
    async change(next: Change): Promise<Outcome | undefined> {
      changes = [...changes, next]
      show()
      const outcome = await act(async team => {
        const after = next(team)
        // A save without rules would leave those of the server as they are.
        for (const {id} of after.rules.length === 0 ? team.rules : []) {
          const reply = await deleteRule(id!)
          if (!reply.done) return reply
        }
        return ReportApi.updateTeamInfo(bodyOf(after, team, me()))
      })
      changes = changes.filter(other => other !== next)
      show()
      return outcome
    },

    /** A rule that the server doesn't hold needs no call; one with a `ruleId` goes with the next save. */
    async removeRule({savedId}: TeamRule): Promise<Outcome | undefined> {
      if (savedId === undefined) return {done: true, message: ''}
      const outcome = await act(() => deleteRule(savedId))
      // The answer may have been lost, or somebody else was quicker.
      const stays = store.getState().failure || held?.rules.some(rule => rule.savedId === savedId)
      return outcome && {...outcome, done: outcome.done || !stays}
    },

    handOver: ({userId, name}: Person) =>
      act(() => ReportApi.transferMyTeam({userId: me().userId, teamId, newOwnerUserId: userId, newOwnerName: name, type: 0})),

    /** The leader dissolves the team; anybody else leaves it. `leads` is as whom the user has said so. */
    end: (leads: boolean) =>
      act(
        async team => {
          const {userId} = me()
          // Whoever wanted to leave may lead the team by now, and would take it away from all others.
          const isLeader = roleIn(team, me()) === 'leader'
          if (isLeader !== leads) return {done: false, code: 0, message: '团队负责人已变更', data: undefined}
          const ended = leads
            ? ReportApi.dissolutionMyTeam({delImTeam: 0, userId, teamId})
            : ReportApi.leaveOutTeam({type: 1, userId, teamId})
          return settled(ended, () => isGone(ReportApi.getTeamDetail({userId, id: teamId})))
        },
        async () => void pages.delete(keyOf(teamId)),
      ),
  }
}

type TeamPage = ReturnType<typeof createTeamPage>

const pages = new Map<string, TeamPage>()
const keyOf = (teamId: Id): string => `${ReportSessionStore.userInfo.userId} ${teamId}`

/** One page object for all screens of a team. */
export function teamPageOf(teamId: Id): TeamPage {
  const page = pages.get(keyOf(teamId)) ?? createTeamPage(teamId)
  pages.set(keyOf(teamId), page)
  return page
}

export const useTeamPage = (page: TeamPage): TeamState => useStore(page.store)
