/** What stands for a missing photograph: the last two characters of a name. */
export const shortName = (name: string | undefined): string => (name ?? '').slice(-2)

/** From the last "." of a file's name on, the dot included. */
export function suffixOf(name: string): string {
  const dot = name.lastIndexOf('.')
  return dot < 0 ? '' : name.slice(dot)
}

/**
 * The ending of the file at an address, without its dot. Only letters and digits count, since the ending
 * becomes part of a file's name on the device.
 */
export function extensionOf(address: string): string {
  const path = address.replace(/^[a-z]+:\/\/[^/?#]*/i, '').replace(/[?#].*$/s, '')
  return /\.([a-z0-9]+)$/i.exec(path.slice(path.lastIndexOf('/') + 1))?.[1] ?? ''
}

export const isNetworkAddress = (text: string): boolean => /https?:\/\/[\w.]/.test(text)
