import {officeKind} from '../text/fileKinds'
import {numberOf, recordsOf, textOf} from '../text/json'

/** A stored file, as approvals and reports send it and get it back. */
export type FileRecord = {fileName: string; filePath: string; fileSize: number; fileType: string}

/** The files of a foreign list. What has no address can't be opened, and is left out. */
export const filesIn = (list: unknown): FileRecord[] =>
  recordsOf(list)
    .map(file => ({
      fileName: textOf(file.fileName) || textOf(file.name),
      filePath: textOf(file.filePath) || textOf(file.url),
      fileSize: numberOf(file.fileSize),
      fileType: textOf(file.fileType),
    }))
    .filter(({filePath}) => filePath)

export const isPicture = (path: string): boolean => officeKind(path) === 'image'
