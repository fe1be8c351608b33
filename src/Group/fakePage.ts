import {resultOf} from '../http/envelope'
import {readLaunch, scenes} from './launch'
import type {GroupPage} from './page'

const group = {token: 't', userId: 'me', userName: '我', groupId: 'g'}

/** A page for tests, of a group or of what `event` says. Its servers know only the calls that the test gives. */
export function fakePage(api: object, event: object = {}, scene = scenes.group): GroupPage {
  const page: Partial<GroupPage> = {
    launch: readLaunch({...group, ...event}, scene),
    api: api as GroupPage['api'],
    key: ['chat', '4', 'me', 'g'],
    accept() {},
    load: async () => undefined,
    settled: resultOf,
  }
  return page as GroupPage
}
