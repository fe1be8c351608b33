import {Failure, granted, type Answer} from '../../http/envelope'
import {rowsIn, sendOnce} from '../../http/sendOnce'
import {settled} from '../../http/settled'
import {askAgain} from '../../http/useAnswer'
import {isWebPage} from '../../text/addresses'
import {toHtml} from '../../text/html'
import {idOf, isRecord, numberOf, parseJson, recordOf, recordsOf, textOf, wordOf} from '../../text/json'
import type {GroupPage} from '../page'

/** A notice as the servers tell it. */
export type Notice = {
  id: number | string
  groupId: string
  userName: string
  userId: string
  createTime: string
  top: 0 | 1
  /** members sign it before they may read it */
  sign: 0 | 1
  allRead: 0 | 1
  selfRead: boolean
  readCount: number
  /** address of the user's signature */
  signPic: string
  /** JSON text; `contentOf` reads it */
  content: string
}

const flagOf = (value: unknown): 0 | 1 => (value && value !== '0' ? 1 : 0)

export const readNotice = (record: Record<string, unknown>): Notice => ({
  id: idOf(record.id),
  groupId: wordOf(record.groupId),
  userName: textOf(record.userName),
  userId: wordOf(record.userId),
  createTime: textOf(record.createTime),
  top: flagOf(record.top),
  sign: flagOf(record.sign),
  allRead: flagOf(record.allRead),
  selfRead: flagOf(record.selfRead) === 1,
  readCount: numberOf(record.readCount),
  signPic: textOf(record.signPic),
  content: textOf(record.content),
})

/** The notices that the server lists. */
export const noticesIn = (list: unknown): Notice[] =>
  recordsOf(list)
    .map(readNotice)
    .filter(({id}) => id !== '')

/** The last id before a new notice, by which that is recognised if its answer is lost. */
export const lastIdIn = (notices: Notice[]): number => Math.max(0, ...notices.map(({id}) => Number(id)))

/** Keys of what the servers say of a group's notices. The shorter one stands for all of it. */
export const noticesKey = ({key}: GroupPage, ...what: (string | number)[]) => [...key, 'notices', ...what]

/** A notice has changed, or was read: whatever shows notices asks anew. */
export const noticesChanged = (page: GroupPage): void => askAgain(noticesKey(page))

/** A picture with whatever else the notice says of it; one from the device has its path as `url`. */
export type Picture = {url: string; [detail: string]: unknown}
/** A file as the notice tells of it. Whoever changes the notice leaves that as it is. */
export type Attachment = {body: Record<string, unknown>}

export type NoticeContent = {word: string; pictures: readonly Picture[]; files: readonly Attachment[]}

/** Lists stand there as such, as JSON text, or as the JSON text of one. */
function listIn(value: unknown): Record<string, unknown>[] {
  const once = typeof value === 'string' ? parseJson(value) : value
  return recordsOf(typeof once === 'string' ? parseJson(once) : once)
}

/** What a notice shows; nothing where it can't be read. */
export function contentOf({content}: Pick<Notice, 'content'>): NoticeContent | undefined {
  const told = parseJson(content)
  if (!isRecord(told)) return undefined
  return {
    word: textOf(told.word),
    // A path would lead to a file of the reader's own, which would be published once he changes the notice.
    pictures: listIn(told.pic).filter((picture): picture is Picture => isWebPage(textOf(picture.url))),
    files: listIn(told.files).filter((file): file is Attachment => isRecord(file.body)),
  }
}

/** What the settings say of the last notice. `told` is the server's answer, which is empty where there is none. */
export function summaryOf(told: unknown): string {
  const {sign, content} = recordOf(told)
  if (flagOf(sign)) return '签署公告'
  const {word, pictures = []} = contentOf({content: textOf(content)}) ?? {}
  return word || (pictures.length > 0 ? '图片' : '')
}

type Written = Pick<NoticeContent, 'word' | 'pictures'> & {files: NoticeContent['files'] | null}

/** The content in the form that all apps read, with the same once more as HTML. */
export function writeContent({word, pictures, files}: Written): string {
  const images = pictures.map(({url}) => `<img src="${toHtml(url)}" />`).join('')
  return JSON.stringify({
    pic: pictures,
    word,
    quillContent: `<p>${toHtml(word)}${images}</p>`,
    files,
  })
}

export type Draft = NoticeContent & {allRead: 0 | 1; top: 0 | 1; sign: 0 | 1}

export type Editing = {
  /** what is changed; without it a new notice is written */
  notice?: Notice
  /** `lastIdIn` the list, where that was known when a new one was begun */
  newest?: number
}

const noAnswer = '请求失败'

/**
 * Stores the pictures that lie on the device, then publishes the notice. Tells what went wrong, if anything did; nothing
 * of a failed attempt is used again.
 */
export async function publishNotice(
  page: GroupPage,
  draft: Draft,
  {notice: former, newest}: Editing = {},
): Promise<string | undefined> {
  const {launch, api} = page
  const {pictures, files, allRead, top, sign} = draft
  const word = draft.word.trim()
  if (!word && pictures.length === 0) return '请输入内容'

  async function stored(picture: Picture): Promise<Picture> {
    if (isWebPage(picture.url)) return picture
    const file = await api.upload(picture.url)
    if (!file) throw new Error(`${picture.url} was refused`)
    const {filename, height, width} = file
    const url = `${file.url}?x-oss-process=image/format,png`
    return {url, params: {body: {filename, height, width, url}}}
  }

  async function send(): Promise<Answer> {
    const all = await Promise.all(pictures.map(stored))
    const none = former ? null : 0
    const notice = {
      ...(former && {id: former.id}),
      allRead,
      top,
      sign,
      userName: launch.userName,
      groupId: former?.groupId || launch.chatId,
      sendToChat: 1,
      content: writeContent({word, pictures: all, files: former ? files : null}),
      afficheBody: {body: word, pic: all[0]?.url ?? (former ? null : ''), fileCount: 0, width: none, height: none},
    }
    if (!former) return api.addGroupNotice(notice)
    // The chat tells of each change, so one that was made isn't made again.
    return settled(api.updateGroupNotice(notice), async () => {
      const now = readNotice(recordOf((await api.getGroupNoticeById({id: former.id})).data))
      return now.content === notice.content && now.allRead === allRead && now.top === top
    })
  }

  const look = () => rowsIn(api.allGroupNotice(launch.chatId), noticesIn)
  const lastId = async () => lastIdIn((await granted(look())).data.rows)

  function isIt(notice: Notice): boolean {
    const shown = contentOf(notice)
    return notice.userId === launch.userId && shown?.word === word && shown.pictures.length === pictures.length
  }

  try {
    const reply = await (former ? send() : sendOnce(draft, {newest: newest ?? (await lastId()), send, look, isIt}))
    return reply.done ? undefined : reply.message
  } catch (error) {
    return error instanceof Failure ? error.message : noAnswer
  }
}
