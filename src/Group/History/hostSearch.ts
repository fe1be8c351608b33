import {call, on} from '../../device/host'
import {createQueue} from '../../tasks/queue'

type Answer = {type?: unknown; data?: unknown}

const patience = 10_000

const inTurn = createQueue()

function ask(kind: number, ...question: [word: string, page: number, size: number, toId: string]): Promise<unknown> {
  return new Promise((resolve, reject) => {
    const timer = setTimeout(() => {
      off()
      reject(new Error('the host gives no answer'))
    }, patience)
    const off = on<Answer>('EventSearchResult', ({type, data}) => {
      if (Number(type) !== kind) return
      off()
      clearTimeout(timer)
      resolve(data)
    })
    call('ToastExample', 'searchC2CMsgRecordList', kind, ...question)
  })
}

/**
 * Searches a single chat, whose messages only the phone has. An answer says neither which word nor which page it
 * belongs to, so the host gets one question at a time, and none that nobody waits for any more.
 */
export const searchOnPhone = (isWanted: () => boolean, ...question: Parameters<typeof ask>): Promise<unknown> =>
  inTurn(async () => (isWanted() ? ask(...question) : undefined))
