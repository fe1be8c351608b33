import type {Company} from '../company.ts'
import {seeded, type Random} from '../random.ts'
import {stateOf} from '../service.ts'
import {day} from '../times.ts'
import {nameOf} from './groups.ts'

export type Message = {
  msid: string
  toId: string
  fid: string
  fname: string
  subType: number
  body: string
  createTime: number
  updateTime: number
}

const texts = `
早上好，今天十点开会，请准时参加。
合同已经发给法务审核，预计明天有结果。
收到
好的，我这就去办
客户那边确认了，下周二上门。
报价单更新了，请大家以最新版为准。
这周的进度有点慢，大家加把劲！
谁有会议室的钥匙？
新版海报我觉得第二稿更好。
接口文档在知识库里，搜“发布会”就能找到。
合同编号是 HT-2026(03)，别写错了。
场地已经定了，能坐三百人。
预算 a.b 两项合并了，axb 不变
谢谢大家的支持，发布会很成功！
物料清单我重新整理了一份，麻烦各位今天下班前看一遍，有遗漏的直接在群里说，明天一早就要下单了。
合同盖好章了，快递今天寄出。
`
  .trim()
  .split('\n')

const documents =
  `春季发布会方案.docx 合作合同-终稿.docx 报价单.xlsx 会议纪要.txt 产品介绍.pptx 季度总结.pdf 宣传素材.zip 合同附件.pdf`.split(
    ' ',
  )
const stored: Record<string, string> = {txt: '会议纪要.txt', xlsx: '报价单.csv'}

type Body = (random: Random, number: number) => unknown

const picture: Body = (random, number) => ({
  // One in thirty has lost its address.
  url: number % 30 === 11 ? '' : `/storage/scenes/${random.between(1, 24)}.jpg`,
  width: 1200,
  height: 900,
  filesize: random.between(80_000, 2_400_000),
})

const file: Body = random => {
  const filename = random.pick(documents)
  const name = stored[filename.split('.').pop()!] ?? '季度总结.pdf'
  return {url: `/storage/files/${encodeURIComponent(name)}`, filename, filesize: random.between(9_000, 6_000_000)}
}

const film: Body = random => ({url: '/storage/clip.mp4', filesize: random.between(900_000, 30_000_000), duration: 6000})

/** How often a kind is sent, by the number that the servers give it. */
const kinds: [subType: number, often: number, body: Body][] = [
  [1, 66, random => random.pick(texts)],
  [2, 14, picture],
  [3, 7, file],
  [5, 5, film],
  [7, 2, () => ({text: '同意'})],
  [8, 2, () => ({duration: 4})],
  [9, 1, () => ({name: 'smile'})],
  [10, 1, () => ({userName: '林晓彤'})],
  [11, 1, () => ({address: '滨江路 18 号'})],
  [4, 1, () => ({title: '聊天记录'})],
]

const bag = kinds.flatMap(([subType, often, body]) => Array.from({length: often}, () => ({subType, body})))

/** A year of messages, the newest first. A few can't be read. */
function write(chatId: string, people: readonly string[], perDay: number): Message[] {
  const random = seeded(Number(chatId.replace(/\D/g, '')))
  const now = Date.now()
  // One in each part of a day, so that no day is silent.
  const part = day / perDay
  const times = Array.from({length: 365 * perDay}, (_, at) => now - at * part - random.below(part))
  return times.map((createTime, number) => {
    const {subType, body} = random.pick(bag)
    const fid = random.pick(people)
    const told = body(random, number)
    const text = typeof told === 'string' ? told : JSON.stringify(told)
    return {
      msid: `${chatId}-${times.length - number}`,
      toId: chatId,
      fid,
      fname: nameOf(fid),
      subType,
      body: number % 60 === 23 ? '{"url":' : text,
      createTime,
      updateTime: createTime,
    }
  })
}

const chats = stateOf(() => new Map<string, Message[]>())

export function messagesOf(company: Company, chatId: string, people: readonly string[], perDay = 4): Message[] {
  const all = chats(company)
  const messages = all.get(chatId) ?? write(chatId, people, perDay)
  all.set(chatId, messages)
  return messages
}

/** Files lie in the company's own storage. */
export const withAddresses = (messages: readonly Message[], origin: string): Message[] =>
  messages.map(message => ({...message, body: message.body.replace('"url":"/', `"url":"${origin}/`)}))
