// Measures in Chromium, slowed down to a cheap phone's processor, what a user would feel. Prints, and judges nothing.
import {execSync} from 'node:child_process'
import {createRequire} from 'node:module'
import {join} from 'node:path'
import {chromium, type Frame} from 'playwright-core'
import {buildForTrial} from '../trial/bundles.ts'
import {launchableBy} from '../trial/phone/components.ts'
import {start} from '../trial/serve.ts'

const customer = '薛宝儿'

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

const answerTime = 150
const launches = 5
const rounds = 5
const skims = 3
const manyPosts = 1000
const letters = 30
const manyMessages = 1000
const manyMembers = 500
const jumpsTo = [
  ['Z', '邹天佑'],
  ['C', '陈海波'],
  ['S', '苏晴'],
  ['H', '韩雪梅'],
  ['Y', '袁媛'],
] as const
const longFrame = 25
/** as a thumb skims through posts: pixels, and pixels a second */
const skimming = {yDistance: -30_000, speed: 1500}

/** A cheap phone is about four times as slow as a usual desktop, which does the work in `slownessOfPhone` in 10.5 ms. */
const phoneNeeds = 4 * 10.5

const print = (what: string, figure: string, aim: string): void =>
  console.log(`${what.padEnd(44)}${figure.padStart(8)}   aim ${aim}`)
const median = (times: number[]): number => times.toSorted((a, b) => a - b)[times.length >> 1]!
const inMs = (time: number): string => `${Math.round(time)} ms`
const inPercent = (share: number): string => `${(100 * share).toFixed(1)} %`

const plainLists = join(import.meta.dirname, '../dist/trial/plainLists.js')

await buildForTrial()
await buildWithPlainLists()
const {url, close} = await start({ready: true})
const browser = await chromium.launch({
  executablePath: process.env.CHROMIUM ?? execSync('command -v chromium', {encoding: 'utf8'}).trim(),
  args: ['--disable-gpu', '--disable-background-networking', '--no-first-run'],
})
let {page, devtools} = await openWindow()
let rate = 1
const rates: number[] = []

for (const [name, content] of Object.entries(pages)) {
  const times = []
  for (let turn = 0; turn < launches; turn += 1) {
    await renewWindow()
    // The first one in a window waits for the browser.
    await launch(name, content)
    times.push(await launch(name, content))
  }
  print(`${name}: launch to first paint`, inMs(median(times.map(time => time.paint))), '250 ms')
  print(
    `${name}: launch to content`,
    inMs(median(times.map(time => time.content))),
    asksTwice.includes(name) ? '450 ms' : '400 ms',
  )
}

await renewWindow()
const {feed, newestPost} = await openLongFeed()
const taps = tapsIn(newestPost).map(([name, ...what]) => ({name, what, times: [] as number[]}))
for (let round = 0; round < rounds; round += 1) {
  for (const {what, times} of taps) times.push(await tap(feed, ...what))
}
for (const {name, times} of taps) {
  print(`tap: ${name}`, inMs(median(times)), name === 'open a post' ? '60 ms' : '100 ms')
}
await compareLists(`in a feed of ${manyPosts} posts`, async () => (await openLongFeed()).feed)

const talk = await compareLists(`in a talk of ${manyMessages} messages`, openLongTalk)
const sent = []
for (let round = 0; round < rounds; round += 1) {
  await talk.getByPlaceholder('请输入您的问题').fill(`答复 ${round}`)
  sent.push(await tap(talk, '发送', `答复 ${round}`))
}
print('tap: send a message in it', inMs(median(sent)), '100 ms')

const members = await compareLists(`among ${manyMembers} members`, openLongMembers)
const jumps = []
// Each name is seen as soon as its letter is.
for (const [letter, name] of jumpsTo) jumps.push(await tap(members, `跳到${letter}`, name))
print('tap: a letter among them', inMs(median(jumps)), '100 ms')
await members.getByPlaceholder('搜索').click()
const searched: number[] = []
for (let turn = 0; turn < rounds; turn += 1) {
  searched.push(await typeLetter(members))
  await page.keyboard.press('Backspace')
}
print('type a letter to search them', inMs(median(searched)), '100 ms')

await renewWindow()
const form = await openLongForm()
const typed: number[] = []
for (let turn = 0; turn < letters; turn += 1) typed.push(await typeLetter(form))
print('type a letter in a form of 30 fields', inMs(median(typed)), '100 ms')

const [slowest, fastest] = [Math.min(...rates), Math.max(...rates)].map(one => one.toFixed(1))
console.log(`This machine was slowed down ${slowest} to ${fastest} times. The closer these are, the surer the figures.`)

await browser.close()
await close()

async function openWindow() {
  const opened = await browser.newPage({viewport: {width: 375, height: 667}, locale: 'zh-CN', timezoneId: 'Asia/Shanghai'})
  return {page: opened, devtools: await opened.context().newCDPSession(opened)}
}

/**
 * With each phone that has been switched on in it, a window becomes slower. What else runs on a machine changes its own
 * speed from minute to minute.
 */
async function renewWindow(): Promise<void> {
  await page.close()
  ;({page, devtools} = await openWindow())
  rate = await slownessOfPhone()
  rates.push(rate)
}

/** The main package once more, with plain lists of the same rows. */
async function buildWithPlainLists(): Promise<void> {
  const root = join(import.meta.dirname, '..')
  const Metro = createRequire(import.meta.url)('metro')
  const config = await Metro.loadConfig({config: join(root, 'metro.config.cjs')})
  const {resolveRequest} = config.resolver
  config.resolver.resolveRequest = (context: {originModulePath: string}, name: string, platform: string) =>
    name.endsWith('/List') && context.originModulePath.startsWith(join(root, 'src'))
      ? {type: 'sourceFile', filePath: join(import.meta.dirname, 'PlainList.tsx')}
      : resolveRequest(context, name, platform)
  const quiet = {...config, reporter: {update() {}}}
  await Metro.runBuild(quiet, {entry: 'main.ts', platform: 'web', dev: false, minify: true, bundleOut: plainLists})
}

/** Scrolls through the same rows in a plain list and in ours, several times in turn. Leaves ours open. */
async function compareLists(rows: string, open: () => Promise<Frame>): Promise<Frame> {
  const plain: number[] = []
  const ours: number[] = []
  let frame: Frame
  do {
    await renewWindow()
    await page.route('**/ready/main.js', route => route.fulfill({path: plainLists}))
    plain.push(await longFramesIn(await open()))
    await renewWindow()
    frame = await open()
    ours.push(await longFramesIn(frame))
  } while (ours.length < skims)
  print(`frames over ${longFrame} ms ${rows}`, inPercent(median(ours)), `2 %, in a plain list ${inPercent(median(plain))}`)
  return frame
}

/** How much slower than this machine the phone is. */
async function slownessOfPhone(): Promise<number> {
  const times = await page.evaluate(() =>
    Array.from({length: 50}, () => {
      const began = performance.now()
      const rows = Array.from({length: 20_000}, (_, id) => ({id, name: `row ${(id * 7919) % 20_000}`}))
      rows.sort((a, b) => (a.name < b.name ? -1 : 1))
      JSON.parse(JSON.stringify(rows))
      return performance.now() - began
    }),
  )
  return Math.max(1, phoneNeeds / median(times))
}

async function post(path: string, body: object, headers = {}): Promise<any> {
  const reply = await fetch(url + path, {
    method: 'POST',
    headers: {'content-type': 'application/json', ...headers},
    body: JSON.stringify(body),
  })
  return reply.json()
}

function answerSlowly(): Promise<unknown> {
  return post('/trial/trouble', {path: '/', delay: answerTime, times: 1e9})
}

/** The phone just switched on, with a package loaded and `kept` on the device. */
async function switchOn(kept: Record<string, unknown> = {}, inPackage = 'main'): Promise<Frame> {
  await devtools.send('Emulation.setCPUThrottlingRate', {rate: 1})
  await page.goto(`${url}/?plain`)
  await page.evaluate(entries => {
    localStorage.clear()
    for (const [key, value] of Object.entries(entries)) {
      localStorage.setItem(`mmkv.default\\${key}`, JSON.stringify(value))
    }
  }, kept)
  await page.goto(`${url}/?plain`)
  // Whoever asks for a package's host has the phone load the package.
  await page.evaluate(name => void trial.host(name), inPackage)
  await page.waitForLoadState('networkidle')
  await devtools.send('Emulation.setCPUThrottlingRate', {rate})
  return page.frame(inPackage)!
}

/**
 * Resolves when what bears a label or text changes on the screen, to the time at which that was drawn. Without a text
 * any text counts. Runs in the frame.
 */
function changeOf(text: string | undefined): Promise<number> {
  const seen = () =>
    [...document.querySelectorAll<HTMLInputElement>('.page [aria-label], .page [placeholder], .page [dir]')]
      // What is being written stands there before it is sent.
      .filter(one => !text || [one.ariaLabel, one.placeholder, !one.matches('textarea') && one.textContent].includes(text))
      .filter(one => one.checkVisibility({opacityProperty: true, visibilityProperty: true}))
      .map(one => `${one.getBoundingClientRect().top} ${one.textContent} ${one.ariaBusy}`)
      .join()
  const before = seen()
  const end = performance.now() + 20_000
  return new Promise((resolve, reject) => {
    const look = () => {
      if (performance.now() > end) return reject(new Error(`“${text}” never came`))
      if (seen() === before) return requestAnimationFrame(look)
      // Runs right after this frame has been drawn, before all that follows from it.
      return scheduler.postTask(() => resolve(performance.timeOrigin + performance.now()), {priority: 'user-blocking'})
    }
    requestAnimationFrame(look)
  })
}

async function launch(name: string, content: string): Promise<{paint: number; content: number}> {
  await post('/trial/reset', {})
  if (before[name]) await post('/trial/act', before[name])
  await answerSlowly()
  const frame = await switchOn({}, launchableBy(name)?.package)
  const drawn = Promise.all([frame.evaluate(changeOf, undefined), frame.evaluate(changeOf, content)])
  await page.evaluate(component => trial.open(component), name)
  // The host launches as soon as it knows the session.
  const began = await page.evaluate(() => {
    const requests = performance.getEntriesByType('resource') as PerformanceResourceTiming[]
    return performance.timeOrigin + requests.find(request => request.name.includes('/trial/session'))!.responseEnd
  })
  const [paint, ready] = await drawn
  return {paint: paint - began, content: ready - began}
}

/** The feed as somebody sees it who has scrolled for very long. */
async function openLongFeed(): Promise<{feed: Frame; newestPost: string}> {
  await post('/trial/reset', {})
  await post('/trial/act', {does: 'fillFeed', count: manyPosts})
  const {token, blocId} = await (await fetch(`${url}/trial/session`)).json()
  const talkList: Record<string, {id: number; content: string}> = {}
  for (let startId: number | null = null, more = true; more;) {
    const authorization = `Bearer ${token}`
    const {data} = await post('/im-circle/circle/feed/getList', {startId, blocId}, {authorization})
    for (const talk of data) talkList[talk.id] = talk
    startId = data.at(-1)?.id
    more = data.length > 0
  }
  // Without an answer the feed shows all that the device has kept.
  await post('/trial/trouble', {path: 'feed/getList', drop: true})
  await answerSlowly()
  const feed = await switchOn({talkList})
  await page.evaluate(() => trial.open('circle'))
  await page.waitForTimeout(3000)
  return {feed, newestPost: Object.values(talkList).at(-1)!.content}
}

/** A talk in which somebody has gone up to the first word. */
async function openLongTalk(): Promise<Frame> {
  await post('/trial/reset', {})
  await post('/trial/act', {as: customer, does: 'fillTalk', count: manyMessages})
  const frame = await switchOn()
  await devtools.send('Emulation.setCPUThrottlingRate', {rate: 1})
  await page.evaluate(() => trial.open('customerServer'))
  await frame.getByText(customer, {exact: true}).click()
  await page.mouse.move(180, 300)
  while ((await frame.getByText('第 1 条消息', {exact: true}).count()) === 0) {
    await page.mouse.wheel(0, -5000)
    await page.waitForTimeout(50)
  }
  await devtools.send('Emulation.setCPUThrottlingRate', {rate})
  return frame
}

/** The members of the largest group. */
async function openLongMembers(): Promise<Frame> {
  await post('/trial/reset', {})
  const frame = await switchOn()
  await page.evaluate(() => trial.open('MyApp', {groupId: 'g1006'}))
  await frame.getByText(`${manyMembers}个成员`).click()
  await page.waitForTimeout(3000)
  return frame
}

async function tap(frame: Frame, tapped: string, answer: string): Promise<number> {
  const released = frame.evaluate(
    () =>
      new Promise<number>(resolve => {
        const tell = ({timeStamp}: Event) => resolve(performance.timeOrigin + timeStamp)
        addEventListener('pointerup', tell, {once: true, capture: true})
      }),
  )
  const answered = frame.evaluate(changeOf, answer)
  await frame
    .getByLabel(tapped, {exact: true})
    .or(frame.getByText(tapped, {exact: true}))
    .and(frame.locator(':not([aria-hidden=true] *)'))
    .filter({visible: true})
    .first()
    .click()
  const time = (await answered) - (await released)
  await page.waitForTimeout(1200)
  return time
}

/** An application of 30 fields, with the keyboard at one of them. */
async function openLongForm(): Promise<Frame> {
  await post('/trial/reset', {})
  await post('/trial/act', {does: 'lengthen', id: 'template-9', fields: 14})
  const form = await switchOn()
  await page.evaluate(() => trial.open('approvalLaunchList'))
  await form.getByLabel('入职审批', {exact: true}).click()
  await form.getByLabel('个人简介', {exact: true}).click()
  await page.waitForTimeout(3000)
  return form
}

/** The time from the key to the letter on the screen. */
async function typeLetter(frame: Frame): Promise<number> {
  const letter = await frame.evaluateHandle(() => {
    const drawn = new Promise<number>(resolve => {
      let pressed = 0
      addEventListener('keydown', ({timeStamp}) => (pressed = timeStamp), {once: true, capture: true})
      const draw = () => scheduler.postTask(() => resolve(performance.now() - pressed), {priority: 'user-blocking'})
      addEventListener('input', () => requestAnimationFrame(draw), {once: true, capture: true})
    })
    return {drawn}
  })
  await page.keyboard.press('a')
  return letter.evaluate(({drawn}) => drawn)
}

/** How many of the frames take too long while the list is skimmed. */
async function longFramesIn(frame: Frame): Promise<number> {
  const frames = await skim(frame)
  return frames.filter(time => time > longFrame).length / frames.length
}

/** Scrolls on and on, and gives the time that each frame took. */
async function skim(frame: Frame): Promise<number[]> {
  const times = frame.evaluate(
    () =>
      new Promise<number[]>(resolve => {
        const drawn: number[] = []
        const draw = (time: number) => {
          drawn.push(time)
          requestAnimationFrame(draw)
        }
        requestAnimationFrame(draw)
        addEventListener('skimmed', () => resolve(drawn.slice(1).map((time, at) => time - drawn[at]!)))
      }),
  )
  await devtools.send('Input.synthesizeScrollGesture', {x: 180, y: 500, gestureSourceType: 'mouse', ...skimming})
  await frame.evaluate(() => dispatchEvent(new Event('skimmed')))
  return times
}
