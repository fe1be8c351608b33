/** Lets one tap through in every `gap` ms, also where the phone's clock is set back meanwhile. */
export function createGate(gap: number): () => boolean {
  let last = 0
  return () => {
    const now = Date.now()
    if (Math.abs(now - last) <= gap) return false
    last = now
    return true
  }
}
