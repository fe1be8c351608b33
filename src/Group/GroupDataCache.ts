import {create} from 'zustand'
import {stored, storeLater} from '../device/storage'
import type {Group} from './group'
import type {Launch} from './launch'

const useGroups = create<Record<string, Group>>(() => ({}))

let kept: Record<string, unknown> | undefined
const keptGroups = () => (kept ??= stored('groupDataList'))

/** All of them are one text on the device, which takes longer to write the longer it is. */
const mostKept = 30

/** What is on the device stays beside what this package knows: the other package keeps its groups there too. */
function toKeep(): Record<string, unknown> {
  const own = Object.entries(useGroups.getState()).filter(([, {teamId}]) => teamId)
  const ownPlaces = new Set(own.map(([place]) => place))
  const others = Object.entries(stored('groupDataList')).filter(([place]) => !ownPlaces.has(place))
  return Object.fromEntries([...others, ...own].slice(-mostKept))
}

const {later} = storeLater('groupDataList', toKeep, 1000)

/** One user's groups are nobody else's. A single chat may have no id, and is then known by its other person. */
export const placeOf = ({userId, chatId, toId}: Launch): string => `${userId} ${chatId || toId}`

/**
 * Each group once, as it was told or changed last. All pages draw it from here, and the device keeps it for the next
 * time. An answer changes the group that it was asked for, however late it comes.
 */
export const GroupDataCache = {
  /** Nobody waits for it. */
  init: (): void => void setTimeout(keptGroups),

  /** What an earlier run kept. */
  kept: (launch: Launch): unknown => keptGroups()[placeOf(launch)],
  get: (launch: Launch): Group | undefined => useGroups.getState()[placeOf(launch)],
  useGroup: (launch: Launch): Group | undefined => useGroups(groups => groups[placeOf(launch)]),

  set(launch: Launch, group: Group): void {
    useGroups.setState({[placeOf(launch)]: group})
    later()
  },
}
