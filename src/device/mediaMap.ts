import {extensionOf} from '../text/names'
import {download} from './files'
import {claim, forget, stored, storeLater} from './storage'

/** Remote address -> local address of the copy on the device. */
type MediaMap = Record<string, string>

/** So long after an answer, in ms, all that couldn't be loaded is tried again. Answers that come meanwhile count with it. */
const triesAfter = 1000

/**
 * The pictures and videos that were loaded once and are drawn from the device from then on. The map is kept
 * under `key`, written `wait` ms after its last change.
 */
export function createMediaMap({key, prefix, wait}: {key: 'fileList'; prefix: string; wait: number}) {
  let map: MediaMap = {}
  let number = 0
  // Goes up when the map is forgotten: downloads that end later aren't noted any more.
  let turn = 0
  let keeps = true
  const loading = new Map<string, Promise<string>>()
  const missed = new Set<() => void>()
  let trying: ReturnType<typeof setTimeout> | undefined
  const {later, cancel} = storeLater(key, () => map, wait)

  function note(changed: MediaMap): void {
    map = changed
    if (keeps) later()
  }

  function clear(): void {
    turn += 1
    map = {}
    cancel()
  }

  async function load(address: string): Promise<string> {
    const mine = turn
    number += 1
    const extension = extensionOf(address)
    const name = prefix + (Date.now() + Math.floor(Math.random() * 1_000_000) + number)
    const local = await download(address, extension ? `${name}.${extension}` : name)
    if (mine === turn) note({...map, [address]: local})
    return local
  }

  return {
    find: (address: string): string | undefined => map[address],

    /** Reads what earlier runs kept; copies made meanwhile stay. */
    restore(): void {
      map = {...stored(key), ...map}
    },

    /** The local address, after the download where there is none yet. One address is loaded once at a time. */
    fetch(address: string): Promise<string> {
      const known = map[address]
      if (known) return Promise.resolve(known)
      const running = loading.get(address)
      if (running) return running
      const promise = load(address).finally(() => loading.delete(address))
      loading.set(address, promise)
      return promise
    },

    /** Whoever has missed something hears when it can be tried again, until he stops it. */
    onLineBack(again: () => void): () => void {
      missed.add(again)
      return () => void missed.delete(again)
    },

    /** A server has answered, so the line is there. */
    lineIsBack(): void {
      if (missed.size === 0) return
      trying ??= setTimeout(() => {
        trying = undefined
        for (const again of missed) again()
      }, triesAfter)
    },

    /** The copy has vanished from the device. */
    drop(address: string): void {
      const {[address]: _, ...rest} = map
      note(rest)
    },

    /** Says whose copies come from now on. Another's are dropped. */
    belongTo(owner: string): void {
      keeps = true
      if (claim(key, owner)) clear()
    },

    /** Nobody is logged in any more: nothing is stored until somebody is. */
    forgetStored(): void {
      keeps = false
      clear()
      forget(key)
    },
  }
}

export type MediaStore = ReturnType<typeof createMediaMap>
