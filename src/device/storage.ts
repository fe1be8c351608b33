import {createMMKV} from 'react-native-mmkv'
import {afterPause} from '../tasks/afterPause'
import {isRecord, parseJson, recordOf, recordsOf, textOf, textsOf, wordOf} from '../text/json'

/**
 * All that the app keeps on the device: JSON text under a fixed key, and the reader of what is found there. Keys and
 * shapes stay as they are: earlier versions wrote them, the packages share them, and other apps may read them.
 */
const readers = {
  /** the posts of the work circle by id; `readPosts` makes posts of them */
  talkList: recordOf,
  /** the copies of the circle's pictures and videos: remote address -> local address */
  fileList: (found: unknown) =>
    Object.fromEntries(Object.entries(recordOf(found)).map(([remote, local]) => [remote, textOf(local)])),
  /** when the circle's newest page was loaded, as "YYYY-MM-DD HH:mm:ss" */
  redHotDate: textOf,
  /** the circle's user, where a login was kept on the device; nothing here writes it */
  userInfo: (found: unknown) =>
    isRecord(found)
      ? {userId: wordOf(found.userId), userName: wordOf(found.userName), companyId: wordOf(found.companyId)}
      : undefined,
  /** the circles that were created on this phone, the newest first; nothing here reads them */
  circleList: recordsOf,
  /** the words by which approvals were searched, the oldest first */
  historyList: textsOf,
  /** the forms to apply with, as the server gave them last */
  applyTemplates: recordsOf,
  /** group chats by user and chat; `readGroup` makes groups of them */
  groupDataList: recordOf,
}

type Key = keyof typeof readers
type Value<Of extends Key> = ReturnType<(typeof readers)[Of]>

let opened: ReturnType<typeof createMMKV> | undefined
const device = () => (opened ??= createMMKV())

/* All of it can be fetched or made again, so a store that fails never stops anybody: nothing is written or found. */

function find(key: string): unknown {
  try {
    return parseJson(device().getString(key))
  } catch {
    return undefined
  }
}

function write(key: string, value: unknown): void {
  try {
    device().set(key, JSON.stringify(value))
  } catch {
    // the browser's store is full
  }
}

export const stored = <Of extends Key>(key: Of): Value<Of> => readers[key](find(key)) as Value<Of>

export const store = <Of extends Key>(key: Of, value: Value<Of>): void => write(key, value)

export function forget(key: Key): void {
  try {
    device().remove(key)
  } catch {
    // there is no store
  }
}

/**
 * Says whose an entry is from now on. Another's is dropped, which it tells; one that names nobody stays, as earlier
 * versions wrote it.
 */
export function claim(key: Key, owner: string): boolean {
  const ownerKey = `${key}Owner`
  const before = find(ownerKey)
  if (before === owner) return false
  // First, so that a full device has room for the new owner's name.
  if (before !== undefined) forget(key)
  write(ownerKey, owner)
  return before !== undefined
}

/** Stores what `value` gives once `wait` ms have passed since the last change, so that a burst of them is one write. */
export const storeLater = <Of extends Key>(key: Of, value: () => Value<Of>, wait: number) =>
  afterPause(() => store(key, value()), wait)
