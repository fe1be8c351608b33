import {createStore} from 'zustand'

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

    answered(worked: boolean): void {
      const on = asked.shift()
      if (on === undefined) return
      if (worked) accepted = on
      if (asked.length === 0) store.setState({on: accepted})
    },
  }
}
