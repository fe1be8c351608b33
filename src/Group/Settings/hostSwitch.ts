import {useState} from 'react'
import {createStore, useStore} from 'zustand'
import {askHost} from '../../hostpage/ask'
import {useLogin} from '../../hostpage/hooks'
import {useOverlays} from '../../ui/overlays/overlays'

/**
 * A switch for something that the host keeps. It moves at once; after the answer to the last press it shows what the
 * host has accepted.
 */
export function createHostSwitch(event: string, start: boolean, ask: (on: boolean) => void) {
  const store = createStore<{on: boolean}>(() => ({on: start}))
  let accepted = start
  let presses = 0

  return {
    store,

    /** The host says how it stands by now. */
    take(on: boolean): void {
      accepted = on
      store.setState({on})
    },

    /** Tells whether it worked. */
    async press(): Promise<boolean> {
      const on = !store.getState().on
      const mine = (presses += 1)
      store.setState({on})
      const answer = await askHost<{state?: unknown}>(event, () => ask(on))
      const worked = answer?.state === 'success'
      if (worked) accepted = on
      if (mine === presses) store.setState({on: accepted})
      return worked
    },
  }
}

/** A screen's switch for something that the host keeps, as its properties. `ask` gets 1 for on and 0 for off. */
export function useHostSwitch(event: string, launched: boolean, ask: (on: 0 | 1) => void) {
  const overlays = useOverlays()
  const [control] = useState(() => createHostSwitch(event, launched, on => ask(on ? 1 : 0)))
  useLogin(() => control.take(launched))
  const value = useStore(control.store, ({on}) => on)
  return {
    value,
    async onValueChange() {
      if (!(await control.press())) overlays.toast('网络繁忙')
    },
  }
}
