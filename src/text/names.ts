/** What stands for a missing photograph: the last two characters of a name. */
export const shortName = (name: string | undefined): string =>
  Array.from(name ?? '')
    .slice(-2)
    .join('')

/** A file's name alone. Others choose names, and one with folders would lead somewhere else. */
export const fileNameIn = (path: string): string => path.replace(/^.*[\\/]/s, '').replace(/^\.+$/, '')

/** The ending of a file's name with its dot. It becomes part of other names, so only letters and digits count. */
export const suffixOf = (name: string): string => /\.[a-z0-9]+$/i.exec(name)?.[0] ?? ''

/**
 * The ending of the file at an address, without its dot. Only letters and digits count, since the ending
 * becomes part of a file's name on the device.
 */
export function extensionOf(address: string): string {
  const path = address.replace(/^[a-z]+:\/\/[^/?#]*/i, '').replace(/[?#].*$/s, '')
  return /\.([a-z0-9]+)$/i.exec(path.slice(path.lastIndexOf('/') + 1))?.[1] ?? ''
}

export const isNetworkAddress = (text: string): boolean => /https?:\/\/[\w.]/.test(text)

const narrow = /[ -\u02ff]/

/** A name as long as seven Chinese characters at most, so that room is left for what follows it in a line. */
export function briefName(name: string): string {
  let room = 14
  let brief = ''
  for (const letter of name) {
    room -= narrow.test(letter) ? 1 : 2
    if (room < 0) return `${brief.replace(/[·\s]+$/, '')}…`
    brief += letter
  }
  return name
}
