import {useDeferredValue} from 'react'
import {createStore, useStore} from 'zustand'
import {overlays} from '../ui/overlays/overlays'
import {choose, eachOnce, takeOut, ticksOf, type Tick} from './choice'
import {createDirectory, useDirectory, type Department, type Directory, type Level} from './directory'
import {completeFrom, knownAs, type Person} from './person'
import {tooMany, type PickerSettings} from './settings'

/* Choosing people is one set of rules (`settings.ts`) over three directories (`services.ts`). */

export type Chosen = Person | Department

export const isPerson = (entry: Chosen): entry is Person => 'record' in entry
export const isDepartment = (entry: Chosen): entry is Department => !isPerson(entry)

type Opening = {
  settings: PickerSettings
  /** without it the screen has its own list of people */
  directory?: Directory
  /** who was chosen before */
  given?: readonly Person[]
  /** who can't be chosen */
  barred?: readonly Person[]
  most?: number
}

/** The rows that are drawn of a level. */
export type Rows = {departments: readonly Department[]; people: readonly Person[]}

/** What the user searches for, and the way down to the level that is shown without a search. */
type Place = {text: string; path: readonly Level[]}

/** One opening of a picker. It keeps who is chosen, from which ticks and counts follow, and where the user is. */
export function createPicker({
  settings,
  directory = createDirectory({}),
  given = [],
  barred = [],
  most = settings.most,
}: Opening) {
  const known = knownAs(settings.people, given)
  const limits = {most, strict: settings.strict, barred: knownAs(settings.people, barred)}
  const store = createStore<{chosen: readonly Chosen[]}>(() => ({chosen: eachOnce(known)}))
  const now = () => store.getState().chosen
  const place = createStore<Place>(() => ({text: '', path: []}))

  /** `tick` is what the user saw when tapping. */
  function tap(tick: Tick, entries: readonly Chosen[]): void {
    if (tick === 'barred') return
    if (tick === 'on') return store.setState({chosen: takeOut(now(), entries)})
    const next = choose(now(), entries, limits)
    // A department or a whole level can't stand for the one who is wanted.
    if (most === 1 && next.length > 1) overlays.toast(tooMany)
    else store.setState({chosen: next})
  }

  /** Taps whose people are still to come. */
  const underWay = new Set<Promise<void>>()

  /** A tap on people whom the directory has yet to name. Whoever is taken out meanwhile stays out. */
  async function tapEveryone(level: Level, tick: Tick): Promise<void> {
    const before = now()
    const tapped = directory
      .ask('everyone', [level])
      .then(people => tap(tick, tick === 'on' ? people : takeOut(people, takeOut(before, now()))))
    underWay.add(tapped)
    await tapped.catch(() => undefined)
    underWay.delete(tapped)
  }

  const chooseable = ({departments, people}: Rows): readonly Chosen[] =>
    settings.department === 'itself' ? [...departments, ...people] : people

  let ticked = {chosen: now(), tickOf: ticksOf(now(), limits.barred)}

  return {
    store,
    place,
    settings,
    directory,
    chooseable,
    /** How rows are ticked by a choice; made once for all of them. */
    ticksOf(chosen: readonly Chosen[]): (entries: readonly Chosen[]) => Tick {
      if (chosen !== ticked.chosen) ticked = {chosen, tickOf: ticksOf(chosen, limits.barred)}
      return ticked.tickOf
    },
    tap,

    async tapDepartment(department: Department, tick: Tick): Promise<void> {
      if (settings.department === 'itself') tap(tick, [department])
      else await tapEveryone(department, tick)
    },

    offersAll: ({departments}: Rows): boolean =>
      settings.all !== 'none' &&
      settings.allStands !== 'never' &&
      (settings.allStands !== 'lowest level' || departments.length === 0) &&
      (settings.allStands !== 'unless single' || most > 1),

    async tapAll(level: Level, rows: Rows, tick: Tick): Promise<void> {
      if (settings.all === 'rows') tap(tick, chooseable(rows))
      else await tapEveryone(level, tick)
    },

    /** For the phone's key: out of a search, or up a level. False where one can only leave, without those who are chosen. */
    stepBack(): boolean {
      const {text, path} = place.getState()
      if (text !== '') place.setState({text: ''})
      else place.setState({path: path.slice(0, -1)})
      return text !== '' || path.length > 0
    },

    /** Takes out whom the user has struck off in the drawer of the chosen. What was chosen meanwhile stays. */
    correct: (gone: readonly Chosen[]): void => store.setState({chosen: takeOut(now(), gone)}),

    /** Openers may know little more than an id. A failed or short answer takes nobody out. */
    async complete(): Promise<void> {
      const completed = completeFrom(await directory.ask('details', known).catch(() => []))
      store.setState({chosen: now().map(entry => (isPerson(entry) ? completed(entry) : entry))})
    },

    isTooMany: (): boolean => now().length > most,

    /** Whom to hand back, departments told in people. Rejects where these can't be read. */
    async people(): Promise<readonly Person[]> {
      await Promise.all(underWay)
      const departments = now().filter(isDepartment)
      const people = now().filter(isPerson)
      return departments.length === 0 ? people : choose(people, await directory.ask('everyone', departments), limits)
    },
  }
}

export type Picker = ReturnType<typeof createPicker>

export const useChosen = (picker: Picker): readonly Chosen[] => useStore(picker.store, ({chosen}) => chosen)

/** Tells how a row is ticked, by all whom it stands for. */
export const useTicks = (picker: Picker) => picker.ticksOf(useChosen(picker))

/**
 * Nothing but its people says how a department is ticked. Once all of its level were asked for, so are they, unless the whole
 * level is chosen.
 */
export function useDepartmentTick(picker: Picker, department: Department, level: Level): Tick {
  const {directory, settings} = picker
  const tickOf = useTicks(picker)
  const around = useDirectory(directory, 'everyone', [[level]], {asks: false}).data
  const someChosen = useChosen(picker).length > 0
  // Those around are known a moment before a tap on all of them has chosen them.
  const asks = useDeferredValue(someChosen && around !== undefined && tickOf(around) !== 'on')
  const inside = useDirectory(directory, 'everyone', [[department]], {asks}).data
  if (settings.department === 'itself') return tickOf([department])
  const people = inside ?? around
  return people?.length ? tickOf(people) : 'off'
}

export function useAllTick(picker: Picker, level: Level, rows: Rows): Tick {
  const {directory, settings, chooseable} = picker
  const tickOf = useTicks(picker)
  const everyone = useDirectory(directory, 'everyone', [[level]], {asks: false}).data
  if (settings.all === 'everyone' && everyone) return tickOf(everyone)
  return settings.all === 'everyone' && rows.departments.length > 0 ? 'off' : tickOf(chooseable(rows))
}
