import {recordsOf, textOf} from '../text/json'

/** A file that the user has picked on the device. */
export type Picked = {path: string; name: string}

/** A file in a field; without `stored` it is still on its way. */
export type Attachment<Stored> = {key: string; name: string; stored?: Stored}

type Files<Stored> = readonly Attachment<Stored>[]

let last = 0
export const newAttachment = <Stored>(name: string, stored?: Stored): Attachment<Stored> => ({
  key: `file ${(last += 1)}`,
  name,
  stored,
})

export const isUploading = (files: Files<unknown>): boolean => files.some(({stored}) => !stored)
export const storedIn = <Stored>(files: Files<Stored>): Stored[] => files.flatMap(({stored}) => stored ?? [])

const lastPart = (path: string): string => path.slice(path.lastIndexOf('/') + 1)

/** What the host's pickers answer with, pictures and files alike. */
export const pickedIn = (list: unknown): Picked[] =>
  recordsOf(list).map(({uri, filePath, url, fileName, name, filename}) => {
    const path = textOf(uri) || textOf(filePath) || textOf(url)
    const title = textOf(fileName) || textOf(name) || textOf(filename) || lastPart(path)
    return {path, name: title.replace(/\s/g, '')}
  })

/**
 * Stores what the user has picked. Each file stands in its field at once, and is changed there when it has arrived;
 * one that was taken out meanwhile stays out, and so does one that `store` brings nothing for.
 */
export async function attach<Stored>(
  picked: readonly Picked[],
  change: (next: (files: Files<Stored>) => Files<Stored>) => void,
  store: (one: Picked, at: number) => Promise<Stored | undefined>,
): Promise<void> {
  const entries = picked.map(({name}) => newAttachment<Stored>(name))
  change(files => [...files, ...entries])
  await Promise.all(
    picked.map(async (one, at) => {
      const stored = await store(one, at).catch(() => undefined)
      const {key} = entries[at]!
      change(files => files.flatMap(file => (file.key !== key ? file : stored ? {...file, stored} : [])))
    }),
  )
}
