import {attach, type Attachment, type Picked} from '../../files/uploads'
import {storeFile, uploadFields, type UploadPolicy} from '../../http/upload'
import {numberOf} from '../../text/json'
import {suffixOf} from '../../text/names'
import {ReportApi} from '../api'
import type {ReportFile} from '../records'

async function store(picked: Picked, policy: UploadPolicy): Promise<ReportFile | undefined> {
  const {name} = picked
  const {success_action_status = '', ...fields} = uploadFields(policy, name)
  const stored = await storeFile(policy, picked, {expire: String(policy.expire), ...fields, success_action_status})
  if (!stored) return undefined
  const {url, size} = stored
  const fileType = suffixOf(name).toLowerCase()
  return {fileName: name, filePath: url, fileSize: numberOf(size), fileType, url, name}
}

type Files = readonly Attachment<ReportFile>[]

/** Stores what the user has picked for a field. `fail` hears of each file that doesn't arrive. */
export async function upload(
  picked: Picked[],
  change: (next: (files: Files) => Files) => void,
  fail: (text?: string) => void,
): Promise<void> {
  if (picked.length === 0) return
  const permission = ReportApi.getUploadCommonToken()
  await attach(picked, change, async (one, at) => {
    const policy = (await permission)?.data
    const stored = policy && one.path ? await store(one, policy).catch(() => undefined) : undefined
    if (!one.path) fail(picked.length > 1 ? `第${at + 1}张图片上传失败，请重试` : '图片上传失败，请重试')
    // The client has told why there is no permission.
    else if (!stored) fail(policy && '上传失败，请重试')
    return stored
  })
}
