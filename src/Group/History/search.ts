import {createStore, useStore} from 'zustand'
import {Failure} from '../../http/envelope'
import {createPager} from '../../ui/lists/pager'
import {scenes} from '../launch'
import type {GroupPage} from '../page'
import {searchOnPhone} from './hostSearch'
import {messagesIn, type Message} from './messages'

type Kind = {
  /** how the servers call it */
  subType: number | ''
  /** how the host calls it, which searches the single chats */
  hostKind?: number
  /** which page is the last: an empty one, or one that isn't full */
  last: 'empty' | 'short'
  /** whether the servers hear how many are wanted */
  sized?: boolean
}

export const kinds = {
  words: {subType: 1, hostKind: 1, last: 'short'},
  person: {subType: '', last: 'empty'},
  files: {subType: 3, hostKind: 4, last: 'short'},
  pictures: {subType: 2, hostKind: 2, last: 'short', sized: true},
  films: {subType: 5, hostKind: 3, last: 'short', sized: true},
} satisfies Record<string, Kind>

/** Where a list goes on: the host counts pages, the servers go by the time of the oldest message. */
type Place = {page: number; before: number | ''}

const start: Place = {page: 1, before: ''}
const full = 20

/** Messages of one kind in the page's chat, the newest first; `senderId` names the person whose messages are wanted. */
export function createSearch({launch, api}: GroupPage, name: keyof typeof kinds, senderId?: string) {
  const kind: Kind = kinds[name]
  const store = createStore<{messages: readonly Message[]}>(() => ({messages: []}))
  let word = ''

  async function ask({page, before}: Place): Promise<{came: Message[]; least: number}> {
    const size = page === 1 && !word ? 2 * full : full
    if (launch.scene === scenes.single && kind.hostKind) {
      const asked = word
      const isWanted = () => asked === word
      const found = await searchOnPhone(isWanted, kind.hostKind, asked, page, size, launch.toId)
      return {came: messagesIn(found), least: size}
    }
    const reply = await api.searchMsg({
      keyword: word || undefined,
      subType: kind.subType,
      type: 10,
      scene: launch.scene,
      startTime: '',
      endTime: before,
      sid: launch.chatId,
      fid: launch.userId,
      fidList: senderId && [senderId],
      footSize: kind.sized ? size : undefined,
    })
    if (!reply.done && !Array.isArray(reply.data)) throw new Failure(reply)
    return {came: messagesIn(reply.data), least: full}
  }

  /** Pages can overlap, and one may bring nothing new though older messages exist. */
  async function load(from: Place | null) {
    const known = new Set(from ? store.getState().messages.map(({msid}) => msid) : [])
    const isNew = ({msid}: Message): boolean => {
      if (msid && known.has(msid)) return false
      known.add(msid)
      return true
    }
    let place = from ?? start
    let former = ''
    for (;;) {
      const {came, least} = await ask(place)
      const messages = came.filter(isNew)
      const ids = came.map(({msid}) => msid).join()
      const ended = ids === former || came.length < (kind.last === 'empty' ? 1 : least)
      place = {page: place.page + 1, before: came.findLast(({sentAt}) => sentAt)?.sentAt ?? place.before}
      if (messages.length > 0 || ended) return {messages, next: place, ended}
      former = ids
    }
  }

  const pager = createPager<Place, Awaited<ReturnType<typeof load>>>({
    load,
    take({messages, next, ended}, from) {
      store.setState(now => ({messages: from ? [...now.messages, ...messages] : messages}))
      return {next, ended}
    },
  })

  return {
    store,
    pager,
    word: (): string => word,

    /** What was found for another word is gone, also what is still on its way. */
    find(text: string): void {
      word = text
      pager.reset()
      store.setState({messages: []})
      if (text) void pager.first()
    },
  }
}

export type Search = ReturnType<typeof createSearch>

export const useFound = ({store}: Search) => useStore(store, ({messages}) => messages)
