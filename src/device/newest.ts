import {useEffect, useEffectEvent} from 'react'
import {on} from './host'

/** An event for which several may wait, and which only the newest of them hears. */
function newestHears<Payload>(event: string) {
  let listeners: ((payload: Payload) => void)[] = []
  let off: (() => void) | undefined

  return {
    listen(listener: (payload: Payload) => void): () => void {
      listeners = [...listeners, listener]
      off ??= on<Payload>(event, payload => listeners.at(-1)?.(payload))
      return () => {
        listeners = listeners.filter(other => other !== listener)
        if (listeners.length > 0) return
        off?.()
        off = undefined
      }
    },
  }
}

const answers = new Map<string, ReturnType<typeof newestHears>>()

/** The host's answers to what a screen asks it for. Of several open screens the newest one gets them. */
export function useHostAnswer<Answer>(event: string, take: (answer: Answer) => void): void {
  const latest = useEffectEvent(take)
  useEffect(() => {
    const answer = answers.get(event) ?? newestHears(event)
    answers.set(event, answer)
    return answer.listen(payload => latest(payload as Answer))
  }, [event])
}
