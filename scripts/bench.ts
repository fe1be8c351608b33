// Measures in Chromium, slowed down to a cheap phone's processor, what a user would feel. Prints, and judges nothing.
import type {Frame} from 'playwright-core'
import {buildForTrial} from '../trial/bundles.ts'
import {launchableBy} from '../trial/phone/components.ts'
import {start} from '../trial/serve.ts'
import {
  companyAt,
  customer,
  manyMembers,
  manyMessages,
  manyPosts,
  openLongFeed,
  openLongForm,
  openLongMembers,
  openLongTalk,
} from './bench/longPages.ts'
import {changeOf, longFrame, mean, median, openPhone, surest, type Try} from './bench/phone.ts'
import {buildWithPlainLists, plainLists} from './bench/plainLists.ts'

/** Component -> the label or text that a user waits for when it opens. */
const pages: Record<string, string> = {
  circle: '点赞',
  workApproval: '同意',
  workReport: '点赞',
  reportDetail: '所属日期',
  approvalDetails: '明细1',
  approvalLaunchList: '请假申请',
  approvalStatistics: '审批总数：44',
  reportSort: '今日完成工作',
  reportSelectContact: '远山科技',
  customerServer: customer,
  customer: '官网客服',
  customerServerHrm: customer,
  hrmApp: '林晓彤',
  MyApp: '群类型',
}

/** Pages whose content needs two answers, one after the other. */
const asksTwice = ['approvalLaunchList', 'customerServer', 'customer', 'customerServerHrm', 'hrmApp']

/** What happens in the company before a page is opened that would otherwise show little. */
const before: Record<string, object> = {
  approvalDetails: {does: 'enlarge', id: 'p1001', values: 30, nodes: 15},
}

/** In the feed, one after the other: what is tapped, and the label or text that shows an answer by changing. */
const tapsIn = (newestPost: string): [name: string, tapped: string, answer: string][] => [
  ['like', '点赞', '点赞'],
  ['open the comment drawer', '评论', '请输入评论'],
  ['close the comment drawer', '关闭', '请输入评论'],
  ['open a post', newestPost, '说说详情'],
  ['back to the feed', '返回', '说说详情'],
]

/** Among the members: a letter, and whom its tap brings into sight. */
const jumpsTo = [
  ['Z', '邹天佑'],
  ['C', '陈海波'],
  ['S', '苏晴'],
  ['H', '韩雪梅'],
  ['Y', '袁媛'],
] as const

const launches = 8
const rounds = 8
const skims = 2
const strokes = 10
const letters = 30

const print = (what: string, figure: string, aim: string): void =>
  console.log(`${what.padEnd(44)}${figure.padStart(8)}   aim ${aim}`)
const inMs = (time: number): string => `${Math.round(time)} ms`
const inPercent = (share: number): string => `${(100 * share).toFixed(1)} %`

await buildForTrial()
await buildWithPlainLists()
const {url, close} = await start({ready: true})
const company = companyAt(url)
const phone = await openPhone(url)

for (const [name, content] of Object.entries(pages)) {
  const tries = []
  for (let turn = 0; turn < launches; turn += 1) {
    await phone.renewWindow()
    // The first one in a window waits for the browser.
    await launch(name, content)
    tries.push(await launch(name, content))
  }
  const times = surest(tries)
  print(`${name}: launch to first paint`, inMs(median(times.map(time => time.paint))), '250 ms')
  print(
    `${name}: launch to content`,
    inMs(median(times.map(time => time.content))),
    asksTwice.includes(name) ? '450 ms' : '400 ms',
  )
}

await phone.renewWindow()
const {feed, newestPost} = await openLongFeed(phone, company)
const taps = tapsIn(newestPost).map(([name, ...what]) => ({name, what, times: [] as Try<number>[]}))
for (let round = 0; round < rounds; round += 1) {
  for (const {what, times} of taps) times.push(await phone.tap(feed, ...what))
}
for (const {name, times} of taps) {
  print(`tap: ${name}`, inMs(median(surest(times))), name === 'open a post' ? '60 ms' : '100 ms')
}
await compareLists(`in a feed of ${manyPosts} posts`, async () => (await openLongFeed(phone, company)).feed)

const talk = await compareLists(`in a talk of ${manyMessages} messages`, () => openLongTalk(phone, company))
const sent = []
for (let round = 0; round < rounds; round += 1) {
  await talk.getByPlaceholder('请输入您的问题').fill(`答复 ${round}`)
  sent.push(await phone.tap(talk, '发送', `答复 ${round}`))
}
print('tap: send a message in it', inMs(median(surest(sent))), '100 ms')

const members = await compareLists(`among ${manyMembers} members`, () => openLongMembers(phone, company))
const jumps = []
// Each name is seen as soon as its letter is.
for (const [letter, name] of jumpsTo) jumps.push(await phone.tap(members, `跳到${letter}`, name))
print('tap: a letter among them', inMs(median(surest(jumps))), '100 ms')
await members.getByPlaceholder('搜索').click()
const searched: Try<number>[] = []
for (let turn = 0; turn < rounds; turn += 1) {
  searched.push(await phone.typeLetter(members))
  await phone.page().keyboard.press('Backspace')
}
print('type a letter to search them', inMs(median(surest(searched))), '100 ms')

await phone.renewWindow()
const form = await openLongForm(phone, company)
const typed: Try<number>[] = []
for (let turn = 0; turn < letters; turn += 1) typed.push(await phone.typeLetter(form))
print('type a letter in a form of 30 fields', inMs(median(surest(typed))), '100 ms')

const [slowest, fastest] = [Math.min(...phone.rates), Math.max(...phone.rates)].map(one => one.toFixed(1))
console.log(`This machine was slowed down ${slowest} to ${fastest} times. The closer these are, the surer the figures.`)

await phone.close()
await close()

async function launch(name: string, content: string): Promise<Try<{paint: number; content: number}>> {
  await company.reset()
  if (before[name]) await company.act(before[name])
  await company.answerSlowly()
  const frame = await phone.switchOn({}, launchableBy(name)?.package)
  return phone.slowly(async () => {
    const drawn = Promise.all([frame.evaluate(changeOf, undefined), frame.evaluate(changeOf, content)])
    await phone.page().evaluate(component => trial.open(component), name)
    // The host launches as soon as it knows the session.
    const began = await phone.page().evaluate(() => {
      const requests = performance.getEntriesByType('resource') as PerformanceResourceTiming[]
      return performance.timeOrigin + requests.find(request => request.name.includes('/trial/session'))!.responseEnd
    })
    const [paint, ready] = await drawn
    return {paint: paint - began, content: ready - began}
  })
}

/** Scrolls through the same rows in a plain list and in ours, in turn. Leaves ours open. */
async function compareLists(rows: string, open: () => Promise<Frame>): Promise<Frame> {
  const plain: Try<number>[] = []
  const ours: Try<number>[] = []
  async function skim(tries: Try<number>[]): Promise<Frame> {
    const frame = await open()
    for (let done = 0; done < strokes; done += 1) tries.push(await phone.longFramesIn(frame))
    return frame
  }
  let frame: Frame
  do {
    await phone.renewWindow()
    await phone.page().route('**/ready/main.js', route => route.fulfill({path: plainLists}))
    await skim(plain)
    await phone.renewWindow()
    frame = await skim(ours)
  } while (ours.length < skims * strokes)
  const [figure, compared] = [ours, plain].map(tries => inPercent(mean(surest(tries))))
  print(`frames over ${longFrame} ms ${rows}`, figure!, `like the plain list: ${compared}`)
  return frame
}
