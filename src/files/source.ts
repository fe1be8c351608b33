import {askUser} from '../hostpage/ask'
import {openOnHost} from '../hostpage/openOnHost'
import type {Answer} from '../http/envelope'
import {namedFields, storeFile, type UploadPolicy} from '../http/upload'
import {isWebPage} from '../text/addresses'
import {recordOf} from '../text/json'
import {fileNameIn} from '../text/names'
import {overlays} from '../ui/overlays/overlays'
import type {FileRecord} from './records'
import {attach, pickedIn, type ChangeFiles, type Picked} from './uploads'

/*
 * A field's files are a list that its owner keeps, changed by functions from list to list, like a state's setter. So a
 * picked file stands there at once, is changed there when it has arrived, and outlives the screen that began it.
 */

type Ask = {method: string; args?: unknown[]; event: string}

type Settings<Stored> = {
  /** the host's module, which picks and shows files */
  module: string
  /** asked for each time, since it may depend on the launch */
  asks: () => Record<'pictures' | 'files', Ask>
  permission: () => Promise<Answer<UploadPolicy | undefined>>
  /** what this sub-app's servers want to know of a file */
  record: (file: FileRecord) => Stored
}

const afterLast = (mark: string, text: string): string => text.slice(text.lastIndexOf(mark) + 1)

/** How a sub-app's users pick files, and how these are stored and opened. */
export function createFileSource<Stored extends FileRecord>({module, asks, permission, record}: Settings<Stored>) {
  async function store({path, name}: Picked, policy: UploadPolicy, onProgress: (loaded: number, total: number) => void) {
    const stored = await storeFile(policy, {path, name}, namedFields(policy, name), onProgress)
    if (!stored) return undefined
    const fileName = afterLast('/', stored.filename ?? name)
    const fileType = `.${afterLast('.', fileName).toLowerCase()}`
    return record({fileName, filePath: stored.url, fileSize: stored.size ?? 0, fileType})
  }

  return {
    /** Opens the host's picker. Whoever asked gets the files, also when other fields are on screen. */
    async pick(kind: 'pictures' | 'files'): Promise<Picked[]> {
      const {method, args = [], event} = asks()[kind]
      const answer = recordOf(await askUser(event, () => openOnHost(module, method, ...args)))
      return pickedIn(answer.images ?? answer.files)
    },

    /** Stores picked files in a field, however long that takes. `lost` hears of each that the field loses. */
    async add(picked: readonly Picked[], change: ChangeFiles<Stored>, lost?: () => void): Promise<void> {
      if (picked.length === 0) return
      const permitted = permission()
      await attach(
        picked,
        change,
        async (one, at, progress) => {
          const reply = await permitted
          const policy = reply.data
          const stored = policy && one.path ? await store(one, policy, progress).catch(() => undefined) : undefined
          if (stored) return stored
          if (!one.path) overlays.toast(picked.length > 1 ? `第${at + 1}张图片上传失败，请重试` : '图片上传失败，请重试')
          // Where nothing came back the client has told why.
          else if (!reply.lost) overlays.toast('上传失败，请重试')
          return undefined
        },
        lost,
      )
    },

    show({fileName, filePath}: Pick<FileRecord, 'fileName' | 'filePath'>): void {
      if (isWebPage(filePath)) openOnHost(module, 'callShowFils', fileNameIn(fileName), filePath)
      else overlays.toast('文件打开错误')
    },
  }
}

export type FileSource<Stored extends FileRecord> = ReturnType<typeof createFileSource<Stored>>
