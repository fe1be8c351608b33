import {useSyncExternalStore} from 'react'

const minute = 60_000
const listeners = new Set<() => void>()
let clock: ReturnType<typeof setInterval> | undefined

function everyMinute(listener: () => void): () => void {
  listeners.add(listener)
  clock ??= setInterval(() => listeners.forEach(tell => tell()), minute)
  return () => {
    listeners.delete(listener)
    if (listeners.size > 0) return
    clearInterval(clock)
    clock = undefined
  }
}

/** A text that depends on the day or the hour, and changes with it: `useTimed(() => relativeTime(sentAt))`. */
export const useTimed = (text: () => string): string => useSyncExternalStore(everyMinute, text)
