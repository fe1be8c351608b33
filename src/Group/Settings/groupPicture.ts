import {callUntilDone, on} from '../../device/host'
import {within} from '../../tasks/within'
import {recordsOf, textOf, wordOf} from '../../text/json'
import type {Group} from '../group'
import type {GroupPage} from '../page'

const shown = 4
const patience = 20_000

/** The host says by an event whether it worked, and a refused call may be all that comes. */
function drawn(chatId: string, people: object[]): Promise<boolean> {
  let off: (() => void) | undefined
  const told = new Promise<boolean>(resolve => {
    off = on<{state?: unknown}>('toUpdateHeaderSuccess', ({state}) => resolve(state === 'success'))
  })
  const done = callUntilDone('ToastExample', 'updateGroupHeaderByConversationId', chatId, people).then(() => true)
  return within(patience, Promise.race([told, done]))
    .catch(() => false)
    .finally(off)
}

/** Has the host make the group's picture anew out of its first members' photographs. Tells whether it worked. */
export async function updatePicture({launch, api}: GroupPage, {groupMemberList}: Group): Promise<boolean> {
  const ids = groupMemberList.slice(0, shown).map(({userId}) => userId)
  const reply = await api.GroupFetchUserAvatars(ids)
  const people = recordsOf(reply.data).map(({id, user_name: name, avatar}) => ({
    userName: textOf(name),
    user_name: textOf(name),
    userId: wordOf(id),
    avatar: textOf(avatar),
  }))
  return people.length > 0 && drawn(launch.chatId, people)
}
