import {useEffect, useEffectEvent, useRef} from 'react'
import {on} from './host'

type Listener = (answer: unknown) => void

type Waiting = {
  listeners: Listener[]
  /** who asked last */
  asker?: Listener
  off: () => void
}

const waiting = new Map<string, Waiting>()

function listen(event: string, listener: Listener): () => void {
  const known = waiting.get(event)
  const of: Waiting = known ?? {
    listeners: [],
    off: on(event, answer => (of.asker ?? of.listeners.at(-1))?.(answer)),
  }
  waiting.set(event, of)
  of.listeners = [...of.listeners, listener]
  return () => {
    of.listeners = of.listeners.filter(other => other !== listener)
    if (of.asker === listener) of.asker = undefined
    if (of.listeners.length > 0) return
    of.off()
    waiting.delete(event)
  }
}

/**
 * The host's answers to what a screen asks it for. Several screens may wait for the same event: the one that called
 * the result last, as it asked, gets the answer. Where none did, it is the newest one's.
 */
export function useHostAnswer<Answer>(event: string, take: (answer: Answer) => void): () => void {
  const latest = useEffectEvent(take)
  const own = useRef<Listener>(undefined)
  useEffect(() => {
    const listener: Listener = answer => latest(answer as Answer)
    own.current = listener
    return listen(event, listener)
  }, [event])
  return () => {
    const of = waiting.get(event)
    if (of) of.asker = own.current
  }
}
