import type {Form} from '../../form/form'
import type {FormState} from '../../form/state'
import {afterPause} from '../../tasks/afterPause'

/** What the server says about a form and asks to know its answers for, such as the people who will decide. */
type Settings<State> = {
  /** names all that the server's answer depends on */
  key: (state: State) => string
  /** the key of what the form holds when it opens */
  held: string
  pause: number
  /** The answer is put into the form as it is by then. Rejects when there is none. */
  ask: (state: State) => Promise<(state: State) => Partial<State>>
}

/** Keeps a form at what the server says to the answers in it. */
export function keepUpToDate<State extends FormState>(form: Form<State>, {key, held, pause, ask}: Settings<State>) {
  const {store, now} = form
  const wanted = () => key(now())
  let asking: {key: string; done: Promise<boolean>} | undefined
  let newest = 0

  /** False where what the form holds got no answer. */
  async function request(mine: string): Promise<boolean> {
    const turn = (newest += 1)
    const put = await ask(now()).catch(() => undefined)
    // An older answer may build on a state that is gone, even where it is to the same question.
    if (turn !== newest) return true
    asking = undefined
    if (mine !== wanted()) return true
    if (!put) return false
    held = mine
    store.setState(put)
    return true
  }

  function reload(): Promise<boolean> {
    reloading.cancel()
    const mine = wanted()
    if (asking?.key !== mine) asking = {key: mine, done: request(mine)}
    return asking.done
  }
  const reloading = afterPause(() => void reload(), pause)

  store.subscribe((state, before) => {
    if (key(state) === key(before)) return
    if (wanted() === held) reloading.cancel()
    else reloading.later()
  })
  if (wanted() !== held) void reload()

  return {
    /** Waits for uploads and for the server's answer to what the form holds. Without one nothing may be sent. */
    async settled(): Promise<boolean> {
      while (await form.uploaded()) {
        if (wanted() === held) return true
        if (!(await reload())) return false
      }
      return false
    },

    close(): void {
      reloading.cancel()
      form.close()
    },
  }
}
