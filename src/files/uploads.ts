import {create} from 'zustand'
import {recordsOf, textOf} from '../text/json'
import {fileNameIn} from '../text/names'

/** A file that the user has picked on the device. */
export type Picked = {path: string; name: string}

/** A file in a field; without `stored` it is still on its way. */
export type Attachment<Stored> = {
  key: string
  name: string
  /** where it lies on the device */
  path?: string
  stored?: Stored
}

type Files<Stored> = readonly Attachment<Stored>[]

/** Changes a field's files, whatever they are by then. A state's setter is one. */
export type ChangeFiles<Stored> = (next: (files: Files<Stored>) => Files<Stored>) => void

let last = 0
export const newAttachment = <Stored>(name: string, stored?: Stored, path?: string): Attachment<Stored> => ({
  key: `file ${(last += 1)}`,
  name,
  path,
  stored,
})

export const isUploading = (files: Files<unknown>): boolean => files.some(({stored}) => !stored)
export const storedIn = <Stored>(files: Files<Stored>): Stored[] => files.flatMap(({stored}) => stored ?? [])

/** What the host's pickers answer with, pictures and files alike. */
export const pickedIn = (list: unknown): Picked[] =>
  recordsOf(list).map(({uri, filePath, url, fileName, name, filename}) => {
    const path = textOf(uri) || textOf(filePath) || textOf(url)
    const title = textOf(fileName) || textOf(name) || textOf(filename)
    return {path, name: (fileNameIn(title) || fileNameIn(path)).replace(/\s/g, '')}
  })

/** How much of each file on its way has left the phone, from 0 to 1. Fields don't change with every step of it. */
const useProgress = create<Record<string, number>>(() => ({}))
export const useSent = (key: string): number => useProgress(sent => sent[key] ?? 0)

type Store<Stored> = (one: Picked, at: number, progress: (loaded: number, total: number) => void) => Promise<Stored | undefined>

/**
 * Stores what the user has picked. Each file stands in its field at once, and is changed there when it has arrived;
 * one that was taken out meanwhile stays out, and so does one that `store` brings nothing for. `lost` hears of those
 * that somebody may wait for.
 */
export async function attach<Stored>(
  picked: readonly Picked[],
  change: ChangeFiles<Stored>,
  store: Store<Stored>,
  lost?: () => void,
): Promise<void> {
  const entries = picked.map(({name, path}) => newAttachment<Stored>(name, undefined, path))
  change(files => [...files, ...entries])
  await Promise.all(
    picked.map(async (one, at) => {
      const {key} = entries[at]!
      const progress = (loaded: number, total: number) => useProgress.setState({[key]: total ? loaded / total : 0})
      const stored = await store(one, at, progress).catch(() => undefined)
      change(files => {
        if (!stored && files.some(file => file.key === key)) lost?.()
        return files.flatMap(file => (file.key !== key ? file : stored ? {...file, stored} : []))
      })
      useProgress.setState(sent => Object.fromEntries(Object.entries(sent).filter(([other]) => other !== key)), true)
    }),
  )
}
