/** Runs something once nobody has asked for it during `pause` ms. */
export function afterPause(run: () => void, pause: number) {
  let timer: ReturnType<typeof setTimeout> | undefined
  const cancel = (): void => clearTimeout(timer)
  const later = (): void => {
    cancel()
    timer = setTimeout(run, pause)
  }
  return {later, cancel}
}
