import {readGroup, type Group} from './group'
import {packages} from './packages'
import {deeds, may, roleOf, whom, type Deed} from './rights'

const people = (ids: string) => ids.split('').map(userId => ({userId, userName: userId}))
const group = (fields: Partial<Group> = {}): Group => ({
  ...readGroup({owner: 'o', adminList: people('oab'), groupMemberList: people('omabn')}, packages.main),
  ...fields,
})

test.each([
  ['o', 'rename changePicture manage writeNotices invite remove appoint dismiss handOver dissolve'],
  ['a', 'rename changePicture manage writeNotices invite remove leave'],
  ['m', 'invite leave'],
  ['somebody whom the server leaves out', 'invite leave'],
])('%s may %s', (userId, rights) => {
  const all = Object.keys(deeds) as Deed[]
  expect(all.filter(deed => may(roleOf(group(), userId), deed, group())).join(' ')).toBe(rights)
})

test.each<[who: string, deed: Deed, to: string, fields?: Partial<Group>]>([
  ['o', 'remove', 'mabn'],
  ['a', 'remove', 'mn'],
  ['m', 'remove', ''],
  ['o', 'remove', '', {groupType: 2}],
  ['o', 'appoint', 'mn'],
  ['o', 'dismiss', 'ab'],
  ['o', 'handOver', 'mabn'],
])('%s may %s %s', (userId, deed, to, fields = {}) => {
  expect(
    whom(group(fields), userId, deed)
      .map(member => member.userId)
      .join(''),
  ).toBe(to)
})

test.each<[string, Partial<Group>, boolean, boolean]>([
  ['of everybody', {groupType: 2}, false, false],
  ['that nobody may join', {joinMode: 4}, false, true],
  ['whose members are not told', {groupMemberList: []}, false, true],
])('in a group %s', (_, fields, invites, leaves) => {
  expect([may('member', 'invite', group(fields)), may('member', 'leave', group(fields))]).toEqual([invites, leaves])
})
