import {localAddress} from '../device/files'
import {askUser} from '../hostpage/ask'
import {openOnHost} from '../hostpage/openOnHost'
import {within} from '../tasks/within'
import {numberOf, recordOf, recordsOf, textOf} from '../text/json'
import {suffixOf} from '../text/names'
import {fitInto} from '../text/sizes'
import type {ChatEngine} from './chat'
import {pictureBox} from './content'
import type {FrameKind} from './frames'
import type {ImSessionRecord} from './records'

type Item = {kind: Extract<FrameKind, 'picture' | 'video' | 'document'>; path: string; name: string; content: object}

const films = ['AVI', 'avi', 'mov', 'MOV', 'rmvb', 'RMVB', 'rm', 'RM', 'FLV', 'flv', 'mp4', 'MP4', '3GP', '3gp']

/** A picture or a film, as the host's picker or camera gives it. */
function readMedia(item: Record<string, unknown>): Item {
  const path = textOf(item.uri)
  const name = textOf(item.fileName) || path
  const isFilm = films.includes(suffixOf(name).slice(1))
  const size = {width: numberOf(item.width), height: numberOf(item.height)}
  const shown = fitInto(pictureBox, size)
  return {
    kind: isFilm ? 'video' : 'picture',
    path,
    name,
    content: {
      ...size,
      showWidth: shown.width,
      showHeight: shown.height,
      size: numberOf(item.fileSize) || numberOf(item.size),
      name,
      content: isFilm ? '[视频]' : '[图片]',
      type: isFilm ? 'video' : 'image',
      duration: item.duration,
    },
  }
}

function readFile(item: Record<string, unknown>): Item {
  const name = textOf(item.name)
  const content = {size: numberOf(item.size), name, content: '[文件]', type: textOf(item.type) || 'file'}
  return {kind: 'document', path: textOf(item.uri), name, content}
}

export type Source = 'pictures' | 'camera' | 'files'

const asks: Record<Source, [method: string, ...args: unknown[]]> = {
  pictures: ['CutomerCallSelectImages', 9],
  camera: ['CutomerCallCamera', 15_000],
  files: ['CutomerCallSelectFiles'],
}

type Ready = () => Promise<unknown>

/** How long what is stored waits for what was picked before it, in ms. One that is stuck doesn't hold up the others. */
const patience = 10_000

/**
 * Lets the user pick something and sends it into a dialog. Everything stands there at once, goes out when it is stored
 * and the partner is `ready`, and is offered again where that fails.
 */
export async function sendPicked(
  chat: ChatEngine,
  source: Source,
  dialog: ImSessionRecord,
  ready: Ready = () => Promise.resolve(),
): Promise<void> {
  const {answers, toast} = chat.profile
  const [method, ...args] = asks[source]
  const event = source === 'files' ? answers.files : answers.images
  const {userId, channelNo} = chat.me
  const answer = recordOf(await askUser(event, () => openOnHost('CustomerModule', method, ...args)))
  const items = source === 'files' ? recordsOf(answer.files).map(readFile) : recordsOf(answer.images).map(readMedia)
  if (items.length === 0) return
  // The host may have logged in somebody else while the picker stood open.
  if (chat.me.userId !== userId || chat.me.channelNo !== channelNo) return toast('上传失败')
  // All are stored at the same time, and arrive in the order in which they were picked.
  let before = Promise.resolve()
  for (const item of items) {
    if (item.path) before = sendItem(chat, dialog, item, ready, before)
    else toast('上传失败')
  }
}

/** Sends one of them after those `before` it. Resolves once it has left or has failed. */
function sendItem(
  chat: ChatEngine,
  dialog: ImSessionRecord,
  {kind, path, name, content}: Item,
  ready: Ready,
  before: Promise<void>,
): Promise<void> {
  const body = (progress: number, url = localAddress(path)) => ({...content, url, progress})
  const message = chat.prepare(kind, dialog, body(0))
  let told = 0

  /** Where it doesn't arrive, somebody else may serve when it is sent again. */
  async function send(url: string): Promise<void> {
    message.show(body(99))
    await ready()
    message.show(body(100))
    message.send(body(100, url), () => void send(url))
  }

  async function upload(): Promise<void> {
    message.show(body(0))
    const storing = chat.upload({path, name}, (loaded, total) => {
      const progress = Math.floor((99 * loaded) / total)
      if (progress < told + 10) return
      told = progress
      message.show(body(progress))
    })
    const [stored] = await Promise.all([storing.catch(() => undefined), ready()])
    told = 0
    if (stored) {
      await within(patience, before).catch(() => undefined)
      return send(stored.url)
    }
    // Nothing is on its way any more.
    message.fail(() => void upload(), body(100))
    chat.profile.toast(kind === 'document' ? '文件发送失败' : '上传失败')
  }
  return upload()
}
