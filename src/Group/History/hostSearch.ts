import {call} from '../../device/host'
import {askHost} from '../../hostpage/ask'
import {createQueue} from '../../tasks/queue'

type Answer = {type?: unknown; data?: unknown}

const inTurn = createQueue()

async function ask(kind: number, ...question: [word: string, page: number, size: number, toId: string]): Promise<unknown> {
  const search = () => call('ToastExample', 'searchC2CMsgRecordList', kind, ...question)
  const answer = await askHost<Answer>('EventSearchResult', search, {fits: ({type}) => Number(type) === kind})
  if (!answer) throw new Error('the host gives no answer')
  return answer.data
}

/**
 * Searches a single chat, whose messages only the phone has. An answer says neither which word nor which page it
 * belongs to, so the host gets one question at a time, and none that nobody waits for any more.
 */
export const searchOnPhone = (isWanted: () => boolean, ...question: Parameters<typeof ask>): Promise<unknown> =>
  inTurn(async () => (isWanted() ? ask(...question) : undefined))
