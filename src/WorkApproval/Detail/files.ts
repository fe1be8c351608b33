import {numberOf, recordsOf, textOf} from '../../text/json'
import type {AttachmentRecord} from '../records'

/** The files of a foreign list. What has no address can't be opened, and is left out. */
export const filesIn = (list: unknown): AttachmentRecord[] =>
  recordsOf(list)
    .map(file => ({
      fileName: textOf(file.fileName),
      filePath: textOf(file.filePath),
      fileSize: numberOf(file.fileSize),
      fileType: textOf(file.fileType),
    }))
    .filter(({filePath}) => filePath)
