import {filePart, localAddress, type LocalFile} from '../device/files'
import {isRecord, textOf, wordOf} from '../text/json'
import {suffixOf} from '../text/names'
import {randomText} from '../text/random'
import {SUCCESS, envelopeOf, type ApiEnvelope} from './envelope'
import {send} from './send'

/** The server's permission to store files in the object storage. */
export type UploadPolicy = {
  host: string
  /** the new object's name must begin with it */
  dir: string
  expire: number | string
  policy: string
  accessId: string
  callback: string
  signature: string
}

/** Nothing where the server gives no permission. */
export const readPolicy = (data: unknown): UploadPolicy | undefined =>
  isRecord(data)
    ? {
        host: textOf(data.host),
        dir: textOf(data.dir),
        expire: wordOf(data.expire),
        policy: textOf(data.policy),
        accessId: textOf(data.accessId),
        callback: textOf(data.callback),
        signature: textOf(data.signature),
      }
    : undefined

/** What the app server says of a stored file. */
export type StoredFile = {url: string; filename?: string; width?: number; height?: number; size?: number}

const keyAlphabet = 'ABCDEFGHJKMNPQRSTWXYZabcdefhijkmnprstwxyz2345678'

/** The fields of the storage's form that go before the file, in the order that it asks for. */
export function uploadFields(permission: UploadPolicy, file: string): Record<string, string> {
  return {
    key: permission.dir + randomText(32, keyAlphabet) + suffixOf(file),
    policy: permission.policy,
    OSSAccessKeyId: permission.accessId,
    success_action_status: '200',
    callback: permission.callback,
    signature: permission.signature,
  }
}

/** The form's fields for approvals and reports. A file keeps its name; a folder for each keeps equal names apart. */
export const namedFields = (permission: UploadPolicy, name: string): Record<string, string> => ({
  expire: String(permission.expire),
  key: `${permission.dir}${randomText(16, keyAlphabet)}/${name}`,
  policy: permission.policy,
  OSSAccessKeyId: permission.accessId,
  callback: permission.callback,
  signature: permission.signature,
  success_action_status: '200',
})

/**
 * Sends one file to the storage's host. Resolves with the app server's answer, or with nothing where the file
 * was refused; rejects where there was no answer.
 */
export async function uploadFile(
  host: string,
  fields: Record<string, string>,
  file: LocalFile,
  onProgress?: (loaded: number, total: number) => void,
): Promise<ApiEnvelope<StoredFile> | undefined> {
  const form = new FormData()
  for (const [name, value] of Object.entries(fields)) form.append(name, value)
  form.append('file', await filePart(file))
  const {status, body} = await send({
    method: 'POST',
    path: host,
    body: form,
    headers: {contentType: 'multipart/form-data'},
    patience: 60_000,
    onProgress,
  })
  if (status < 200 || status > 299) throw new Error(`upload: status ${status}`)
  const reply = envelopeOf(body)
  return reply?.code === SUCCESS ? reply : undefined
}

/** Stores a file that lies on the device. Resolves with nothing where the storage refused it. */
export async function storeFile(
  policy: UploadPolicy,
  {path, name}: {path: string; name: string},
  fields = uploadFields(policy, name),
  onProgress?: (loaded: number, total: number) => void,
): Promise<StoredFile | undefined> {
  const file = {uri: localAddress(path), name, type: 'multipart/form-data'}
  return (await uploadFile(policy.host, fields, file, onProgress))?.data
}
