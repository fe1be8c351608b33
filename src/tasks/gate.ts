/** Lets one tap through in every `gap` ms. */
export function createGate(gap: number): () => boolean {
  let last = 0
  return () => {
    const now = Date.now()
    if (now - last <= gap) return false
    last = now
    return true
  }
}
