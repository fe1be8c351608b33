import {useLaunch} from '../hostpage/hooks'
import type {Answer} from '../http/envelope'
import {settled} from '../http/settled'
import {within} from '../tasks/within'
import {isRecord, recordsOf, wordOf} from '../text/json'
import {useOverlays} from '../ui/overlays/overlays'
import {useWaiting} from '../ui/overlays/waiting'
import {groupApi} from './api'
import {isHidden, readGroup, tellNames, type Group, type Member} from './group'
import {GroupDataCache} from './GroupDataCache'
import type {Launch} from './launch'
import type {GroupPackage} from './packages'
import {lookUpAs} from './photographs'
import {may, roleOf, type Deed} from './rights'

/*
 * Group chats have no session: two pages may belong to two users. Each launch makes a page with a client of its own,
 * and one for another chat begins with a fresh first screen. Groups live once, in `GroupDataCache`: a screen draws
 * `useGroup(page)`, and what it changes by `useChange(page)` shows on all pages.
 */

/** How long a user who has already waited in vain goes on waiting, in ms. */
const patience = 5000

type Changes = Partial<Group> | ((group: Group) => Partial<Group>)

/** What the screens of one page share. The next launch makes another one. */
export function createGroupPage(launch: Launch, settings: GroupPackage) {
  const api = groupApi(launch)
  lookUpAs(api)
  const now = () => GroupDataCache.get(launch)
  const kept = GroupDataCache.kept(launch)
  if (!now() && isRecord(kept)) {
    const {lastNotice} = kept
    GroupDataCache.set(launch, {...readGroup(kept, settings), ...(typeof lastNotice === 'string' && {lastNotice})})
  }

  async function lookNamesUp(members: readonly Member[]): Promise<void> {
    if (members.length === 0) return
    const reply = await api.getUserInfoNewByUserId(members.map(({userId}) => userId))
    const names = recordsOf(reply.data).map(({userId, userName}) => [wordOf(userId), wordOf(userName)] as const)
    const group = now()
    if (group) GroupDataCache.set(launch, tellNames(group, new Map(names)))
  }

  /** Asks the server for the group. Where it doesn't tell, what is known stays, and the result says why. */
  async function load(): Promise<string | undefined> {
    const before = now()
    const reply = await api.getGroupMembers(launch.chatId)
    if (!reply.done) return reply.message
    if (!isRecord(reply.data)) return '请求失败'
    // The server has accepted a change meanwhile, which this answer may not know of.
    if (now() !== before) return load()
    const group = readGroup(reply.data, settings)
    const hidden = group.groupMemberList.filter(isHidden)
    // Until hidden names are looked up anew, those from before stand there.
    const former = new Map(before?.groupMemberList.map(({userId, userName}) => [userId, userName]))
    const names = new Map(hidden.map(({userId}) => [userId, former.get(userId) ?? '']))
    GroupDataCache.set(launch, {...before, ...tellNames(group, names), teamId: launch.chatId})
    if (settings.looksNamesUp) void lookNamesUp(hidden)
    return undefined
  }

  return {
    launch,
    settings,
    api,
    load,
    /** begins the keys of what the servers say of this chat */
    key: ['chat', String(launch.env), launch.userId, launch.chatId] as const,

    /** How a change has ended. Where its answer is lost, the group itself tells whether it was made. */
    async settled(asked: Promise<Answer>, isMade: (group: Group) => boolean): Promise<Answer> {
      const answer = await settled(asked, async () => {
        const fault = await within(patience, load()).catch(() => true)
        const group = now()
        return !fault && group !== undefined && isMade(group)
      })
      // What was refused may no longer fit what others have made of the group.
      if (!answer.done && !answer.lost) void load()
      return answer.done && answer.lost ? {...answer, message: '操作成功'} : answer
    },

    /**
     * Shows a change that the server has accepted, on all pages of the group. Lists are changed by a function: others
     * may have changed while the answer was on its way.
     */
    accept(changes: Changes): void {
      const group = now()
      if (group) GroupDataCache.set(launch, {...group, ...(typeof changes === 'function' ? changes(group) : changes)})
    },
  }
}

export type GroupPage = ReturnType<typeof createGroupPage>

/** The page that the calling screen belongs to. */
export const useGroupPage = (): GroupPage => useLaunch<GroupPage>()

/** The group as it stands now; undefined until something is known of it. */
export const useGroup = ({launch}: GroupPage): Group | undefined => GroupDataCache.useGroup(launch)

/** `if (await change(asked, isMade, changes)) …`: the user waits for what the server was asked to change, or hears why it isn't. */
export function useChange(page: GroupPage) {
  const {toast} = useOverlays()
  const waitFor = useWaiting()
  return async (asked: Promise<Answer>, isMade: (group: Group) => boolean, changes: Changes): Promise<boolean> => {
    const {done, message} = await waitFor(page.settled(asked, isMade))
    if (done) page.accept(changes)
    else toast(message)
    return done
  }
}

/** Tells what the user of the page may do. */
export function useRights(page: GroupPage): (deed: Deed) => boolean {
  const group = useGroup(page)
  // A page for notices hears the role from the host, and may know nothing of the group.
  const role = page.launch.role ?? (group && roleOf(group, page.launch.userId))
  return deed => role !== undefined && may(role, deed, group)
}
