import {send} from './send'

type Moved = (event: object) => void
const lines: Line[] = []

class Line {
  upload: {onprogress?: Moved} = {}
  onabort?: () => void
  open = jest.fn()
  setRequestHeader = jest.fn()
  send = () => void lines.push(this)
  abort = () => this.onabort?.()
}

test('a file that waits for its turn is given up only once none of the others moves any more', async () => {
  jest.useFakeTimers()
  globalThis.XMLHttpRequest = Line as never
  let lost = 0
  for (const path of ['first', 'second']) send({method: 'POST', path, patience: 60_000}).catch(() => (lost += 1))
  for (const _ of ['a part', 'another one']) {
    await jest.advanceTimersByTimeAsync(50_000)
    lines[0]!.upload.onprogress!({loaded: 1, total: 2})
  }
  await jest.advanceTimersByTimeAsync(50_000)
  expect(lost).toBe(0)
  await jest.advanceTimersByTimeAsync(10_000)
  expect(lost).toBe(2)
})
