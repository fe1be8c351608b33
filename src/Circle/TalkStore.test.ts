import {forget, store, stored} from '../device/storage'
import type {Talk} from './records'
import {TalkStore} from './TalkStore'

jest.useFakeTimers()

const post = (id: number, fields: Partial<Talk> = {}) => ({id, likeCount: 0, likeBool: false, ...fields}) as Talk
const known = (...ids: number[]) => ids.filter(id => TalkStore.get(id))
const storedIds = () => Object.keys(stored('talkList')).map(Number)

beforeEach(() => {
  TalkStore.nullObjTalkData()
  forget('talkList')
})

test.each([
  ['of a first page all newer ones', Infinity, [120, 100], [125, 107, 99], [120, 100, 99]],
  ['of a later page only those in its range', 125, [120, 100], [125, 122, 107, 99], [125, 120, 100, 99]],
])('posts that the server no longer has go: %s', (_, below, page, before, after) => {
  TalkStore.addPosts(before.map(id => post(id)))
  TalkStore.mergePage(
    page.map(id => post(id)),
    {from: 100, below},
  )
  expect(known(125, 122, 120, 107, 100, 99)).toEqual(after)
})

test('a post that comes again is drawn anew only where it has changed', () => {
  TalkStore.addPosts([post(1), post(2)])
  const [same, changed] = [TalkStore.get(1), TalkStore.get(2)]
  TalkStore.mergePage([post(1), {...post(2), likeCount: 5}], {from: 0, below: Infinity})
  expect(TalkStore.get(1)).toBe(same)
  expect(TalkStore.get(2)).not.toBe(changed)
  expect(TalkStore.get(2)?.likeCount).toBe(5)
})

test('a start shows the ten newest posts, and a time without a network all of them', () => {
  const ids = Array.from({length: 25}, (_, at) => at + 1)
  TalkStore.addPosts(ids.map(id => post(id)))
  jest.runAllTimers()
  TalkStore.getTalkDataFirstPage()
  expect(known(...ids)).toEqual(ids.slice(15))
  expect(TalkStore.initTalkData()).toBe(25)
  expect(known(...ids)).toEqual(ids)
})

test('a stored post that is no record is left out', () => {
  TalkStore.forgetStored()
  store('talkList', {1: null, 2: {id: 2, userName: 7, commentList: [null, {id: 3}]}})
  TalkStore.getTalkDataFirstPage()
  expect(known(1, 2)).toEqual([2])
  expect(TalkStore.get(2)).toMatchObject({userName: '7', commentList: [{id: 3, content: ''}]})
})

test('anything but a record under the key counts as no posts', () => {
  TalkStore.addPosts([post(1)])
  TalkStore.forgetStored()
  store('talkList', [1] as never)
  expect(TalkStore.initTalkData()).toBe(1)
  TalkStore.getTalkDataFirstPage()
  expect(known(1)).toEqual([])
})

test('posts are dropped when another user or company comes, also after a new start', () => {
  TalkStore.belongTo('anna north')
  TalkStore.addPosts([post(1)])
  jest.runAllTimers()
  TalkStore.belongTo('anna north')
  expect(known(1)).toEqual([1])
  TalkStore.belongTo('anna south')
  expect([known(1), storedIds()]).toEqual([[], []])
})

test('a count of likes never falls below none', () => {
  TalkStore.addPosts([post(1)])
  TalkStore.like(1, false)
  expect(TalkStore.get(1)?.likeCount).toBe(0)
})

test('a comment that comes twice stands once', () => {
  const comment = (id: number) => ({id}) as NonNullable<Talk['commentList']>[number]
  TalkStore.addPosts([post(1, {commentList: [comment(3), comment(2)]})])
  TalkStore.updateComment(1, [comment(2), comment(1)])
  expect(TalkStore.get(1)?.commentList?.map(({id}) => id)).toEqual([3, 2, 1])
})

test('after a logout nothing is written any more, not even what was still to come', () => {
  TalkStore.belongTo('anna north')
  TalkStore.addPosts([post(1)])
  TalkStore.forgetStored()
  TalkStore.addPosts([post(2)])
  jest.runAllTimers()
  expect(storedIds()).toEqual([])
  TalkStore.belongTo('anna north')
  TalkStore.addPosts([post(3)])
  jest.runAllTimers()
  expect(storedIds()).toEqual([1, 2, 3])
})
