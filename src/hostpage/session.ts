import {create} from 'zustand'

/**
 * What a sub-app knows of its user for as long as the package runs. Code reads a field as it stands now,
 * `session.token`; drawing reads it by `session.useSession(now => now.token)`, so that it follows changes.
 */
export function createSession<Fields extends object>(start: Fields) {
  const useFields = create<Fields>(() => start)
  const session = {
    set: (fields: Partial<Fields>): void => useFields.setState(fields),
    useSession: <Value>(select: (now: Fields) => Value): Value => useFields(select),
  }
  for (const name of Object.keys(start)) {
    Object.defineProperty(session, name, {get: () => useFields.getState()[name as keyof Fields]})
  }
  return session as typeof session & Readonly<Fields>
}

/** Remembers for whom something is begun. The result tells whether that is still the user, in the same company. */
export function begunBy(ownerNow: () => string): () => boolean {
  const owner = ownerNow()
  return () => owner === ownerNow()
}
