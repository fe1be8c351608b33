import {takeOut} from './choice'
import {completeFrom, findPeople, peopleIn, type PersonKind} from './person'

test.each<[PersonKind, object, object]>([
  ['staff', {id: 7, userName: '陈志远'}, {assignee: '7', assigneeUserName: '陈志远'}],
  ['staff', {id: '7'}, {ccStaffId: '7', ccUserId: '1'}],
  ['member', {memberId: '3', staffId: '7'}, {assigneeStaffId: '7'}],
  ['member', {memberId: '3', staffId: '7'}, {ccMemberId: '3', ccOpenUserId: '9'}],
  ['reportStaff', {id: '7', userId: '1'}, {id: '40', userDetail: {id: '1', userId: null}}],
  ['chatUser', {userId: '1'}, {toId: '1', userId: 'the one who asks'}],
])('of %s, %j is %j', (kind, row, given) => {
  expect(takeOut(peopleIn(kind, [row]), peopleIn(kind, [given]))).toEqual([])
})

test('ids of different kinds and missing ids make nobody the same', () => {
  const people = peopleIn('member', [{memberId: '3', staffId: ''}, {memberId: null, staffId: '3'}, {staffId: ''}])
  expect(people).toHaveLength(2)
  expect(takeOut(people.slice(0, 1), people.slice(1))).toHaveLength(1)
})

test('a later answer adds what was missing, and leaves the ids', () => {
  const [given] = peopleIn('staff', [{assignee: '7', assigneeMemberId: '3', avatar: ''}])
  const answer = peopleIn('staff', [{id: '7', memberId: '4', userName: '陈志远', avatar: 'a.png'}])
  expect(completeFrom(answer)(given!)).toMatchObject({staffId: '7', memberId: '3', name: '陈志远', avatar: 'a.png'})
})

test.each([
  ['陈志', 'part', 1],
  ['老陈', 'part', 1],
  ['138', 'part', 1],
  [' ', 'part', 1],
  ['', 'part', 2],
  ['', 'whole', 2],
  ['陈志', 'whole', 0],
  ['13820000000', 'whole', 1],
] as const)('"%s" as %s finds %i', (text, way, count) => {
  const people = peopleIn('teamMember', [
    {id: '1', userName: '陈志远', userDetail: {userName: '老陈'}, phoneNumber: '13820000000'},
    {id: '2', userName: '138号'},
  ])
  expect(findPeople(people, text, way)).toHaveLength(count)
})
