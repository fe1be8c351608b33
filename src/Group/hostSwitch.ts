import {useState} from 'react'
import {createStore, useStore} from 'zustand'
import {on} from '../device/host'
import {useOverlays} from '../ui/overlays'

type Question = {since: number; answered: (worked: boolean) => void}

/** Event -> what the host was asked for and will answer by it, oldest first. */
const questions = new Map<string, Question[]>()

/** What has no answer by then, in ms, may never get one. */
const patience = 10_000

/**
 * Asks the host for something and tells whether it worked, which is all that the host says. Its answers come in the
 * order of the questions, also for a page that has been closed meanwhile.
 */
function askInTurn(event: string, ask: () => void): Promise<boolean> {
  if (!questions.has(event)) {
    on<{state?: unknown}>(event, ({state}) => {
      const [next, ...others] = questions.get(event)!.filter(({since}) => Date.now() - since < patience)
      questions.set(event, others)
      next?.answered(state === 'success')
    })
  }
  return new Promise(answered => {
    questions.set(event, [...(questions.get(event) ?? []), {since: Date.now(), answered}])
    ask()
  })
}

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

    /** Tells whether it worked. */
    async press(): Promise<boolean> {
      const on = !store.getState().on
      const mine = (presses += 1)
      store.setState({on})
      const worked = await askInTurn(event, () => ask(on))
      if (worked) accepted = on
      if (mine === presses) store.setState({on: accepted})
      return worked
    },
  }
}

/** The same for a screen, as the properties of its switch. `ask` gets 1 for on and 0 for off. */
export function useHostSwitch(event: string, start: boolean, ask: (on: 0 | 1) => void) {
  const overlays = useOverlays()
  const [control] = useState(() => createHostSwitch(event, start, on => ask(on ? 1 : 0)))
  const value = useStore(control.store, ({on}) => on)
  return {
    value,
    async onValueChange() {
      if (!(await control.press())) overlays.toast('网络繁忙')
    },
  }
}
