/** Kind -> the endings that a file's name may have for it. The first kind that fits wins. */
export type FileKinds<Kind extends string> = readonly (readonly [kind: Kind, endings: string])[]

/** Endings are compared as they are written, and need no dot before them. */
export function kindByEnding<Kind extends string, Other extends string>(
  name: string,
  kinds: FileKinds<Kind>,
  other: Other,
): Kind | Other {
  return kinds.find(([, endings]) => endings.split(' ').some(ending => name.endsWith(ending)))?.[0] ?? other
}
