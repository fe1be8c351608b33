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

/** Whether phones and browsers draw a picture with this ending. */
export const isDrawable = (ending: string): boolean => /^\.?(jpe?g|png|webp|gif|bmp)$/i.test(ending)

/** How the work circle and the chats sort files for their icons. */
export const iconKinds = [
  ['word', 'docx doc'],
  ['excel', 'xlsx xls'],
  ['ppt', 'pptx ppt'],
  ['pdf', 'pdf'],
  ['txt', 'rtf txt'],
  ['rar', 'zip rar'],
  ['video', 'AVI mov rmvb rm mkv FLV mp4 3GP'],
  ['audio', 'mp3 wma wav midi ape flac'],
  ['pic', 'png tif gif bmp jpg jpeg JPEG'],
  ['psd', 'psd'],
] as const satisfies FileKinds<string>

/** How the office screens sort files: by the ending after the last ".", whatever its case. */
const officeKinds: [endings: string, plain: string, detailed: string][] = [
  ['xls xlsx', 'isFile', 'excel'],
  ['doc docx', 'isFile', 'doc'],
  ['ppt pptx', 'isFile', 'ppt'],
  ['pdf', 'isFile', 'pdf'],
  ['txt', 'isFile', 'text'],
  ['mp3', 'isMedia', 'audio'],
  ['wma avi rm rmvb flv mpg mov mkv mp4', 'isMedia', 'video'],
  ['jpg jpeg png tif gif bmp', 'image', 'other'],
]

export function officeKind(name: string, detailed = false): string {
  const ending = name.slice(name.lastIndexOf('.') + 1).toLowerCase()
  const [, plain, detail] = officeKinds.find(([endings]) => endings.split(' ').includes(ending)) ?? ['', 'unknown', 'other']
  return detailed ? detail : plain
}

/** Ending -> the type by which a phone knows such documents. */
export const documentTypes = {
  doc: 'application/msword',
  docx: 'application/vnd.openxmlformats-officedocument.wordprocessingml.document',
  xls: 'application/vnd.ms-excel',
  xlsx: 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet',
  ppt: 'application/vnd.ms-powerpoint',
  pptx: 'application/vnd.openxmlformats-officedocument.presentationml.presentation',
  pdf: 'application/pdf',
  txt: 'text/plain',
}

/** The same for whatever a phone has a viewer for. */
export const viewerTypes = {...documentTypes, jpg: 'image/*', jpeg: 'image/*', png: 'image/*', mp4: 'video/*'}
