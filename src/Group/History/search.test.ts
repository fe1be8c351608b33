import {DeviceEventEmitter, NativeModules} from 'react-native'
import {fakePage} from '../../../tests/fakePage'
import {scenes} from '../launch'
import {createSearch, kinds} from './search'

type Asked = {endTime: number | ''; keyword?: string}

/** Messages by their times; the time is their id too. */
const found = (from: number, to: number) =>
  Array.from({length: from - to + 1}, (_, place) => ({msid: `${from - place}`, createTime: from - place, body: '{}'}))

const shown = ({store}: ReturnType<typeof createSearch>) => store.getState().messages.map(({msid}) => Number(msid))

/** Scrolls to the list's end, and on for as long as that makes it longer. */
async function readAll(search: ReturnType<typeof createSearch>): Promise<void> {
  await search.pager.first()
  for (let length = 0; length < shown(search).length;) {
    length = shown(search).length
    await search.pager.more()
  }
}

test.each<[string, keyof typeof kinds, (endTime: number) => number]>([
  ['leave the oldest message out', 'person', endTime => endTime - 1],
  ['repeat the oldest message', 'person', endTime => endTime],
  ['repeat the oldest message', 'files', endTime => endTime],
  ['leave the oldest message out', 'words', endTime => endTime - 1],
])('pages that %s make one list of %s', async (_, kind, next) => {
  const searchMsg = async ({endTime}: Asked) => {
    const from = endTime === '' ? 50 : next(endTime)
    return {code: 10200, data: found(from, Math.max(1, from - 19))}
  }
  const search = createSearch(fakePage({searchMsg}), kind, 'u')
  await readAll(search)
  expect(shown(search)).toEqual(found(50, 1).map(({createTime}) => createTime))
})

test('a message without time or text hides no other', async () => {
  const unreadable = {createTime: null, body: '{"url'}
  const pages = [
    [...found(40, 22), unreadable],
    [unreadable, ...found(21, 20)],
  ]
  const asked: Asked[] = []
  const searchMsg = async (query: Asked) => {
    asked.push(query)
    return {code: 10200, data: pages[asked.length - 1]}
  }
  const search = createSearch(fakePage({searchMsg}), 'pictures')
  await readAll(search)
  expect(asked.map(({endTime}) => endTime)).toEqual(['', 22])
  expect(shown(search)).toHaveLength(23)
})

test('a search that failed can be repeated, and an earlier word finds nothing any more', async () => {
  const answers: Record<string, (reply: object) => void> = {}
  const searchMsg = ({keyword = ''}: Asked) => new Promise(resolve => (answers[keyword] = resolve))
  const search = createSearch(fakePage({searchMsg}), 'words')
  search.find('合')
  search.find('合同')
  answers['合同']!({code: 500, data: null})
  answers['合']!({code: 10200, data: found(9, 1)})
  await new Promise(setImmediate)
  expect([shown(search), search.pager.store.getState().state]).toEqual([[], 'failed'])
  search.find('合同')
  answers['合同']!({code: 10200, data: found(3, 3)})
  await new Promise(setImmediate)
  expect([shown(search), search.pager.store.getState().ended]).toEqual([[3], true])
})

test('the host is asked one thing at a time, and its overlapping pages make one list', async () => {
  let open = 0
  const ask = jest.fn((type: number, _word: string, page: number, size: number) => {
    open += 1
    const from = 100 - (page - 1) * size
    setImmediate(() => {
      expect(open).toBe(1)
      open -= 1
      DeviceEventEmitter.emit('EventSearchResult', {type, data: found(from, Math.max(1, from - size + 1))})
    })
  })
  NativeModules.ToastExample = {searchC2CMsgRecordList: ask}
  const page = fakePage({}, {toId: 'peer', sid: 's'}, scenes.single)
  const [pictures, films] = [createSearch(page, 'pictures'), createSearch(page, 'films')]
  await Promise.all([readAll(pictures), readAll(films)])
  expect(shown(pictures)).toEqual(found(100, 1).map(({createTime}) => createTime))
  expect(shown(films)).toHaveLength(100)
  expect(ask.mock.calls[0]).toEqual([2, '', 1, 40, 'peer'])
})

test('a host that stays silent is next asked for the latest word', async () => {
  jest.useFakeTimers()
  const searchC2CMsgRecordList = jest.fn()
  NativeModules.ToastExample = {searchC2CMsgRecordList}
  const search = createSearch(fakePage({}, {toId: 'peer', sid: 's'}, scenes.single), 'words')
  for (const word of ['合', '合同', '合同书']) {
    search.find(word)
    await jest.advanceTimersByTimeAsync(200)
  }
  await jest.advanceTimersByTimeAsync(10_000)
  expect(searchC2CMsgRecordList.mock.calls.map(([, word]) => word)).toEqual(['合', '合同书'])
  jest.useRealTimers()
})
