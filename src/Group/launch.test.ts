import {readLaunch, scenes, type Launch} from './launch'

const owner = {env: 4, token: 'mine', userId: 'me', userName: '陈晨', rootCompanyId: 'c', groupId: 'g', isOwner: true, top: 1}

type Case = [event: string, given: Record<string, unknown>, read: Partial<Launch>]

test.each<Case>([
  ['without the user', {token: 'mine', groupId: 'g'}, {userId: 'me', userName: '陈晨', rootCompanyId: 'c'}],
  ['of another user', {token: 'theirs', groupId: 'g'}, {userId: '', userName: '', role: undefined, pinned: false}],
  ['without the group', {token: 'mine', noticeId: 7}, {chatId: 'g', role: 'owner', pinned: true, noticeId: 7}],
  ['without rights', {token: 'mine', groupId: 'g'}, {role: 'owner'}],
  ['that takes rights away', {token: 'mine', groupId: 'g', isOwner: false}, {role: 'member'}],
  ['with one right only', {token: 'mine', groupId: 'g', isAdmin: false}, {role: 'owner'}],
  ['without the token', {groupId: 'g'}, {token: 'mine', userId: 'me', env: 4}],
  ['of another user without a token', {userId: 'you', groupId: 'g'}, {token: '', userId: 'you', role: undefined}],
  [
    'with nothing in it',
    {token: 'mine', isOwner: null, isAdmin: null, top: null, env: null},
    {role: 'owner', pinned: true, env: 4},
  ],
  ['with a new token', {token: 'new', userId: 'me', groupId: 'g'}, {role: 'owner', pinned: true}],
  ['for another group', {token: 'mine', groupId: 'h'}, {chatId: 'h', role: undefined, pinned: false}],
])('after a launch as owner, an event %s', (_, event, read) => {
  const before = readLaunch(owner, scenes.group)
  expect(readLaunch(event, scenes.group, before)).toMatchObject(read)
})

test('a single chat has no id of its own where the host tells none', () => {
  const before = readLaunch({token: 'mine', toId: 'a', sid: 's'}, scenes.single)
  expect(readLaunch({token: 'mine', toId: 'b'}, scenes.single, before).chatId).toBe('')
})
