type Listener = (payload: any) => void

/** Publish and subscribe by event name inside the app. */
export class EventBus {
  private lists = new Map<string, Listener[]>()

  /** The same listener added twice is called twice. The result takes this one away again. */
  $on(name: string, listener: Listener): () => void {
    const entry: Listener = payload => listener(payload)
    this.lists.set(name, [...(this.lists.get(name) ?? []), entry])
    return () =>
      this.lists.set(
        name,
        (this.lists.get(name) ?? []).filter(other => other !== entry),
      )
  }

  $off(name: string): void {
    this.lists.set(name, [])
  }

  /** False when nobody listens. */
  $emit(name: string, payload?: unknown): false | void {
    const listeners = this.lists.get(name) ?? []
    if (listeners.length === 0) return false
    listeners.forEach(listener => listener(payload))
  }

  $clear(name: string): void {
    this.$off(name)
  }

  $clearAll(): void {
    this.lists.clear()
  }
}
