import {useRef, useState} from 'react'

/*
 * The second of two quick taps must not do a thing twice. What creates, sends or deletes runs through `useOnce`; where
 * the user shouldn't leave meanwhile, `useCover` covers the screen. A lock does the same for a thing on which several
 * screens can act, and a queue keeps the order of changes that may follow one another.
 */

/** An action that runs once at a time: asked again before it is done, it does nothing. Tells whether it runs. */
export function useOnce<Args extends unknown[]>(action: (...args: Args) => Promise<unknown>) {
  const running = useRef(false)
  const [busy, setBusy] = useState(false)
  const run = (...args: Args): void => {
    if (running.current) return
    running.current = true
    setBusy(true)
    const done = () => {
      running.current = false
      setBusy(false)
    }
    action(...args).then(done, (error: unknown) => {
      done()
      throw error
    })
  }
  return [run, busy] as const
}
