import {on} from './host'

/** Who asked last for an event, and ends the waiting of who asked before. */
const waiting = new Map<string, () => void>()

/**
 * Has the host do something that it answers by an event, and gives that answer to whoever asked for it. Nothing comes
 * where somebody else asks for the same before the answer is there; where the user picks nothing, the host says nothing.
 */
export const askHost = <Answer>(event: string, ask: () => void): Promise<Answer | undefined> =>
  new Promise(resolve => {
    waiting.get(event)?.()
    const end = (answer?: Answer) => {
      off()
      waiting.delete(event)
      resolve(answer)
    }
    const off = on<Answer>(event, end)
    waiting.set(event, () => end())
    ask()
  })
