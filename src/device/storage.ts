import {createMMKV} from 'react-native-mmkv'
import {parseJson} from '../text/json'

let device: ReturnType<typeof createMMKV> | undefined
const entries = () => (device ??= createMMKV())

/*
 * What the app keeps on the device: JSON text under fixed keys. All of it can be fetched or made again,
 * so a store that fails never stops anybody: nothing is written, nothing is found.
 */

/** The value under a key; undefined where nothing readable is stored. */
export function stored(key: string): unknown {
  try {
    return parseJson(entries().getString(key))
  } catch {
    return undefined
  }
}

export function store(key: string, value: unknown): void {
  try {
    entries().set(key, JSON.stringify(value))
  } catch {
    // the browser's store is full
  }
}

export function forget(key: string): void {
  try {
    entries().remove(key)
  } catch {
    // there is no store
  }
}

/**
 * Says whose the value under a key is from now on. Another's is dropped, which it tells; a value that names nobody
 * stays, as earlier versions wrote it.
 */
export function claim(key: string, owner: string): boolean {
  const ownerKey = `${key}Owner`
  const before = stored(ownerKey)
  if (before === owner) return false
  store(ownerKey, owner)
  if (before === undefined) return false
  forget(key)
  return true
}

/**
 * Stores what `value` gives once `wait` ms have passed since the last call, so that a burst of changes is one
 * write. `flush` writes at once what is still to come, `cancel` drops it.
 */
export function storeLater(key: string, value: () => unknown, wait: number) {
  let timer: ReturnType<typeof setTimeout> | undefined
  const cancel = () => {
    clearTimeout(timer)
    timer = undefined
  }
  const write = () => {
    timer = undefined
    store(key, value())
  }
  const save = () => {
    cancel()
    timer = setTimeout(write, wait)
  }
  const flush = () => {
    if (timer === undefined) return
    cancel()
    write()
  }
  return {save, flush, cancel}
}
