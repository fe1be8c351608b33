import {readLaunch, scenes} from '../src/Group/launch'
import type {GroupPage} from '../src/Group/page'
import {api, post} from '../src/http/api'
import {SUCCESS, type ApiEnvelope} from '../src/http/envelope'

const group = {token: 't', userId: 'me', userName: '我', groupId: 'g'}

/**
 * A page for tests, of a group or of what `event` says. Its servers know only the calls that the test gives; one that
 * says nothing has done as it was asked.
 */
export function fakePage(given: Record<string, unknown>, event: object = {}, scene = scenes.group): GroupPage {
  const {upload, ...calls} = given as Record<string, (input: unknown) => unknown>
  const client = {
    post: async (name: string, input: unknown) => ((await calls[name]!(input)) ?? {code: SUCCESS}) as ApiEnvelope,
  }
  const rows = Object.fromEntries(Object.keys(calls).map(name => [name, post<unknown>(name)]))
  const page: Partial<GroupPage> = {
    launch: readLaunch({...group, ...event}, scene),
    api: {...api(client, rows, '请求失败'), upload} as unknown as GroupPage['api'],
    key: ['chat', '4', 'me', 'g'],
    accept() {},
    load: async () => undefined,
    settled: asked => asked,
  }
  return page as GroupPage
}
