import {idOf, numberOf, wordOf} from '../text/json'
import type {Role} from './rights'

/** How the servers call the two kinds of chat. */
export const scenes = {single: 1, group: 2}

const nobody = {env: undefined as unknown, userId: '', userName: '', rootCompanyId: ''}

const noChat = {
  /** the group, or the conversation with one person */
  chatId: '',
  /** the person in a single chat */
  toId: '',
  /** the group's or the person's name, as the host knows it */
  name: '',
  noticeId: '' as number | string,
  pinned: false,
  muted: false,
  /** the user's part in the group, where the host tells it */
  role: undefined as Role | undefined,
}

/** Who uses a page, and for which chat. It never changes: the next launch is another one. */
export type Launch = Readonly<typeof nobody & typeof noChat & {token: string; scene: number}>

/** The users of this run by their tokens, because some events leave out who it is. */
const users = new Map<string, typeof nobody>()

/** Android hands over null for what it doesn't know. */
function told<Fields extends object>(fields: Fields): Partial<Fields> {
  const filled = Object.entries(fields).filter(([, value]) => value !== undefined && value !== null && value !== '')
  return Object.fromEntries(filled) as Partial<Fields>
}

const flagOf = (value: unknown) => (value === undefined ? undefined : numberOf(value) !== 0)

function roleIn({isOwner, isAdmin}: Record<string, unknown>): Role | undefined {
  // Who is no administrator may still be the owner.
  if (isOwner === undefined && !isAdmin) return undefined
  return isOwner ? 'owner' : isAdmin ? 'admin' : 'member'
}

/**
 * Reads a launch event. What it leaves out stays as it was in `before`, the page's launch until now, if that was for
 * the same user and chat.
 */
export function readLaunch(sent: Record<string, unknown>, scene: number, before?: Launch): Launch {
  const event = told(sent)
  const userId = wordOf(event.userId)
  const sameUser = before && (!userId || userId === before.userId)
  const token = wordOf(event.token) || (sameUser ? before.token : '')
  const user = {
    ...nobody,
    ...users.get(token),
    ...told({
      env: event.env,
      userId,
      userName: wordOf(event.userName),
      rootCompanyId: wordOf(event.rootCompanyId),
    }),
  }
  users.set(token, user)

  const chat = told({
    chatId: wordOf(scene === scenes.single ? event.sid : event.groupId),
    toId: wordOf(event.toId),
    name: wordOf(event.groupName),
    noticeId: idOf(event.noticeId),
    pinned: flagOf(event.top),
    muted: flagOf(event.disturb),
    role: roleIn(event),
  })
  const isSame =
    before !== undefined &&
    (before.token === token || (user.userId !== '' && before.userId === user.userId)) &&
    (chat.chatId ?? before.chatId) === before.chatId &&
    (chat.toId ?? before.toId) === before.toId
  return {...(isSame ? before : noChat), ...(chat as Partial<typeof noChat>), ...user, token, scene}
}
