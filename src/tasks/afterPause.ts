/** Runs something once nobody has asked for it during `pause` ms, with what was given last. */
export function afterPause<Given extends unknown[]>(run: (...given: Given) => void, pause: number) {
  let waiting: {given: Given; timer: ReturnType<typeof setTimeout>} | undefined
  const cancel = (): void => {
    clearTimeout(waiting?.timer)
    waiting = undefined
  }
  /** runs at once what is still to come */
  const flush = (): void => {
    if (!waiting) return
    const {given} = waiting
    cancel()
    run(...given)
  }
  return {
    later(...given: Given): void {
      cancel()
      waiting = {given, timer: setTimeout(flush, pause)}
    },
    flush,
    cancel,
  }
}
