/** Runs something once nobody has asked for it during `pause` ms. */
export function afterPause(run: () => void, pause: number) {
  let timer: ReturnType<typeof setTimeout> | undefined
  const cancel = (): void => {
    clearTimeout(timer)
    timer = undefined
  }
  const now = (): void => {
    cancel()
    run()
  }
  return {
    later(): void {
      cancel()
      timer = setTimeout(now, pause)
    },
    /** runs at once what is still to come */
    flush(): void {
      if (timer !== undefined) now()
    },
    cancel,
  }
}
