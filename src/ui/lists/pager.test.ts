import {createPager} from './pager'

/** A list whose answers come when the test says so. */
function listOf(settings: {start?: number; asksPastEnd?: boolean} = {}) {
  const asked: {cursor: number | null; answer: (rows: number[]) => void; fail: () => void}[] = []
  const rows: number[] = []
  const pager = createPager<number, number[]>({
    ...settings,
    load: cursor => new Promise((answer, fail) => asked.push({cursor, answer, fail: () => fail(new Error('none'))})),
    take(page, cursor) {
      if (cursor === null) rows.length = 0
      rows.push(...page)
      return {next: (cursor ?? 1) + 1, ended: page.length < 2}
    },
  })
  return {pager, asked, rows}
}

test('a late answer is dropped once the first page is asked for anew', async () => {
  const {pager, asked, rows} = listOf()
  const first = pager.first()
  const second = pager.first()
  asked[1]!.answer([3, 4])
  await second
  asked[0]!.answer([1, 2])
  await first
  expect(rows).toEqual([3, 4])
})

test('a page that failed stays the next one, and only one is asked for at a time', async () => {
  const {pager, asked} = listOf()
  void pager.more()
  expect(asked).toHaveLength(0)
  const first = pager.first()
  asked[0]!.answer([1, 2])
  await first
  const failed = pager.more()
  void pager.more()
  asked[1]!.fail()
  await failed
  void pager.more()
  expect(asked.map(({cursor}) => cursor)).toEqual([null, 2, 2])
})

test.each([
  ['before', 2],
  ['while', 1],
])('a list whose end has come near %s its first page is asked for anew goes on after it', async (when, sent) => {
  const {pager, asked} = listOf()
  const first = pager.first()
  asked[0]!.answer([1, 2])
  await first
  if (when === 'before') void pager.more()
  const anew = pager.first()
  if (when === 'while') void pager.more()
  asked.at(-1)!.answer([1, 2])
  await anew
  expect(asked.slice(sent).map(({cursor}) => cursor)).toEqual([null, 2])
})

test.each([
  [undefined, 1],
  [true, 2],
])('a list that asks past its end (%p) sends %i requests', async (asksPastEnd, count) => {
  const {pager, asked} = listOf({asksPastEnd})
  const first = pager.first()
  asked[0]!.answer([1])
  await first
  void pager.more()
  expect(asked).toHaveLength(count)
})

test('what was asked for another user or company is dropped', async () => {
  let owner = 'anna'
  const take = jest.fn(() => ({ended: true}))
  const pager = createPager<number, null>({
    whose: () => owner,
    load: async () => {
      owner = 'ben'
      return null
    },
    take,
  })
  await pager.first()
  expect(take).not.toHaveBeenCalled()
})

test('a page that can’t be taken over counts as failed', async () => {
  const pager = createPager<number, null>({
    load: async () => null,
    take: () => {
      throw new Error('unreadable')
    },
  })
  await pager.first()
  expect(pager.store.getState()).toMatchObject({state: 'failed', loading: false})
})
