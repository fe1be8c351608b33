import {randomUUID} from 'node:crypto'
import {readFileSync} from 'node:fs'
import {join} from 'node:path'
import sharp from 'sharp'
import {drawTemplate} from './applications/drawings.ts'
import {drawPortrait, drawScene} from './circle/drawings.ts'
import type {Company, StoredFile} from './company.ts'
import {people} from './directory/people.ts'
import {drawSignature} from './groups/signature.ts'
import type {Calls, Handler} from './service.ts'

/* The object storage: takes uploads that the company's server has permitted, and gives files in other sizes. */

const signature = randomUUID()
const policy = Buffer.from(JSON.stringify({trial: true})).toString('base64')
const dir = 'circle/'

/** The right to upload. Every service hands it out under a path of its own. */
export const permitUpload: Handler = ({origin}) => ({
  host: `${origin}/storage/bucket`,
  dir,
  expire: Date.now() + 600_000,
  policy,
  accessId: 'trial-access',
  callback: 'dHJpYWw=',
  signature,
})

export const uploads: Calls = {'GET /file/upload/common/token': permitUpload}

const types: Record<string, string> = {
  jpg: 'image/jpeg',
  jpeg: 'image/jpeg',
  png: 'image/png',
  mp4: 'video/mp4',
  pdf: 'application/pdf',
  txt: 'text/plain; charset=utf-8',
  csv: 'text/plain; charset=utf-8',
}
const typeOf = (name: string): string => types[name.split('.').pop()?.toLowerCase() ?? ''] ?? 'application/octet-stream'

/** The form's fields in the order in which they came, and its file, which must be the last of them. */
export type Upload = {fields: Record<string, string>; last: string; data: Buffer}

/** Keeps an uploaded file; answers as the company's server does when the storage calls it back. */
export async function keep(company: Company, {fields, last, data}: Upload, origin: string): Promise<object> {
  const permitted = fields.policy === policy && fields.signature === signature && fields.OSSAccessKeyId === 'trial-access'
  if (!permitted || last !== 'file' || !fields.key?.startsWith(dir)) return {code: 10403, message: '上传未获许可'}
  const type = typeOf(fields.key)
  const size = type.startsWith('image/') ? await sharp(data).metadata() : undefined
  company.files.set(fields.key, {data, type, width: size?.width, height: size?.height})
  const url = `${origin}/storage/${fields.key.split('/').map(encodeURIComponent).join('/')}`
  return {
    code: 10200,
    message: 'success',
    data: {url, filename: fields.key, size: data.length, width: size?.width, height: size?.height},
  }
}

const here = import.meta.dirname
const kept = ['clip.mp4', 'clip.jpg', 'files/季度总结.pdf', 'files/会议纪要.txt', 'files/报价单.csv']
const drawn = new Map<string, Promise<StoredFile | undefined>>()

async function draw(name: string): Promise<StoredFile | undefined> {
  const [, kind, number] = /^(scenes|people|signatures|templates)\/(\d+)\.(?:jpg|png)$/.exec(name) ?? []
  if (kind === 'scenes') return {data: await drawScene(Number(number)), type: 'image/jpeg'}
  if (kind === 'people')
    return {data: await drawPortrait(Number(number), people[Number(number) - 1]?.woman ?? false), type: 'image/png'}
  if (kind === 'signatures') return {data: await drawSignature(Number(number)), type: 'image/png'}
  if (kind === 'templates') return {data: await drawTemplate(Number(number)), type: 'image/png'}
  return kept.includes(name) ? {data: readFileSync(join(here, name)), type: typeOf(name)} : undefined
}

/** The company's own pictures are the same in every run, so one drawing serves all. */
async function once(key: string, make: () => Promise<StoredFile | undefined>): Promise<StoredFile | undefined> {
  const made = drawn.get(key) ?? make()
  drawn.set(key, made)
  return made
}

async function process(file: StoredFile, how: string): Promise<StoredFile> {
  if (how.startsWith('video/snapshot')) {
    return {data: readFileSync(join(here, 'clip.jpg')), type: 'image/jpeg'}
  }
  const side = Number(/[hw]_(\d+)/.exec(how)?.[1])
  if (!side || !file.type.startsWith('image/')) return file
  const resized = sharp(file.data).resize({width: side, height: side, fit: 'inside', withoutEnlargement: true})
  return {data: await resized.toBuffer(), type: file.type}
}

/** A file, in the size that an `x-oss-process` query asks for. */
export async function read(company: Company, name: string, how: string): Promise<StoredFile | undefined> {
  const uploaded = company.files.get(name)
  if (uploaded) return how ? process(uploaded, how) : uploaded
  return once(`${name}?${how}`, async () => {
    const file = await once(name, () => draw(name))
    return file && how ? process(file, how) : file
  })
}
