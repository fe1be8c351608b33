import {create} from 'zustand'
import {afterPause} from '../tasks/afterPause'

type Person = {id: string}

const quiet = 300

/**
 * Looks people up by their ids, many at once: those who are asked for within a short time of one another travel
 * in one request, one request at a time. Whoever is known is known for as long as the package runs.
 */
export function createPeopleLookup<Found extends Person>(find: (ids: string[]) => Promise<Found[]>) {
  const usePeople = create<Record<string, Found>>(() => ({}))
  const wanted = new Set<string>()
  let asking = false

  const unknown = () => [...wanted].filter(id => !usePeople.getState()[id])

  async function lookUp(): Promise<void> {
    const ids = unknown()
    if (asking || ids.length === 0) return
    asking = true
    const people = await find(ids).catch(() => [])
    asking = false
    usePeople.setState(Object.fromEntries(people.map(person => [person.id, person])))
    if (unknown().some(id => !ids.includes(id))) await lookUp()
  }

  const lookingUp = afterPause(() => void lookUp(), quiet)

  return {
    /** Somebody whom the server doesn't know is asked for again with whoever comes next. */
    ask(...ids: string[]): void {
      const strangers = ids.filter(id => id && !usePeople.getState()[id])
      if (strangers.length === 0) return
      strangers.forEach(id => wanted.add(id))
      lookingUp.later()
    },
    get: (id: string): Found | undefined => usePeople.getState()[id],
    usePerson: (id: string): Found | undefined => usePeople(people => people[id]),
  }
}
