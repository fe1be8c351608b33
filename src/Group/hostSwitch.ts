import {useEffect, useState} from 'react'
import {createStore, useStore} from 'zustand'
import {on} from '../device/host'
import {useOverlays} from '../ui/overlays'

/**
 * A switch for something that the host keeps. It moves at once; after the last answer it shows what the host has
 * accepted. Answers come in the order of the presses and say only whether it worked.
 */
export function createHostSwitch(start: boolean, ask: (on: boolean) => void) {
  const store = createStore<{on: boolean}>(() => ({on: start}))
  const asked: boolean[] = []
  let accepted = start

  return {
    store,

    press(): void {
      const on = !store.getState().on
      asked.push(on)
      store.setState({on})
      ask(on)
    },

    /** False for an answer that another page has asked for. */
    answered(worked: boolean): boolean {
      const on = asked.shift()
      if (on === undefined) return false
      if (worked) accepted = on
      if (asked.length === 0) store.setState({on: accepted})
      return true
    },
  }
}

/** The same for a screen, as the properties of its switch. `ask` gets 1 for on and 0 for off. */
export function useHostSwitch(event: string, start: boolean, ask: (on: 0 | 1) => void) {
  const overlays = useOverlays()
  const [control] = useState(() => createHostSwitch(start, on => ask(on ? 1 : 0)))
  const value = useStore(control.store, ({on}) => on)
  useEffect(
    () =>
      on<{state?: unknown}>(event, ({state}) => {
        const worked = state === 'success'
        if (control.answered(worked) && !worked) overlays.toast('网络繁忙')
      }),
    [control, event, overlays],
  )
  return {value, onValueChange: control.press}
}
