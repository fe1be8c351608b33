import {useRef, useState} from 'react'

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
