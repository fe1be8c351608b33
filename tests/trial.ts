import {test as base, expect, type Browser, type FrameLocator, type Locator, type Page, type Route} from '@playwright/test'
import type {Trial} from '../trial/phone/phone'
import {start} from '../trial/serve'

type Recorded = {method: string; path: string; query: any; headers: Record<string, string>; body: any; status: number}

/** The company's servers, as a story sees them. */
class Company {
  url: string
  constructor(url: string) {
    this.url = url
  }

  private async post(path: string, body: object): Promise<any> {
    const reply = await fetch(this.url + path, {
      method: 'POST',
      headers: {'content-type': 'application/json'},
      body: JSON.stringify(body),
    })
    return reply.json()
  }

  reset = () => this.post('/trial/reset', {})
  /** The next request to a path fails, is slow, or gets no answer. */
  trouble = (path: string, kind: {times?: number; status?: number; code?: number; delay?: number; drop?: boolean}) =>
    this.post('/trial/trouble', {path, ...kind})
  /** Somebody else does something. */
  act = (as: string, does: string, details: object = {}) => this.post('/trial/act', {as, does, ...details})

  async requests(path = ''): Promise<Recorded[]> {
    const all = (await (await fetch(`${this.url}/trial/requests`)).json()) as Recorded[]
    return all.filter(request => request.path.includes(path))
  }

  /** The newest request to a path. */
  async last(path: string): Promise<Recorded> {
    const found = (await this.requests(path)).at(-1)
    if (!found) throw new Error(`nobody has asked for ${path}`)
    return found
  }
}

type Package = 'main' | 'hrm' | 'group'

/** The phone, used as a person uses it. */
class Phone {
  page: Page
  /** the package of the component that was opened last */
  package: Package = 'main'
  constructor(page: Page) {
    this.page = page
  }

  /** The package that draws the page. */
  in(name = this.package): FrameLocator {
    return this.page.frameLocator(`iframe[name=${name}]`)
  }

  /** A control by its label, or a text, on the screen that can be used: those below it are hidden from readers. */
  find(text: string | RegExp): Locator {
    const page = this.in().locator('.page:not([inert])')
    return page
      .getByLabel(text, {exact: true})
      .or(page.getByText(text, {exact: true}))
      .and(this.in().locator(':not([aria-hidden=true] *)'))
      .filter({visible: true})
  }

  open(name: string, event: object = {}, from: Package = 'main'): Promise<void> {
    this.package = from
    return this.page.evaluate(([component, extras, inPackage]) => trial.open(component, extras as never, inPackage), [
      name,
      event,
      from,
    ] as const)
  }
  show = (screen: string, parameters?: object) =>
    this.page.evaluate(([name, given]) => trial.show(name, given), [screen, parameters] as const)
  emit = (event: string, payload?: object) =>
    this.page.evaluate(([name, given]) => trial.emit(name, given), [event, payload] as const)
  /** The host refuses the next call of a method. */
  refuse = (method: string) => this.page.evaluate(name => trial.refuse(name), method)
  back = () => this.page.evaluate(() => trial.back())
  /** Whoever leaves by that key while he writes hides the keyboard first. */
  async backFromWriting(): Promise<void> {
    await expect(this.page.locator('#keyboard')).toBeVisible()
    await this.back()
    await this.back()
  }
  home = () => this.page.evaluate(() => trial.home())
  /** Switches the phone off and on: a reload alone leads back to where one was. */
  restart = () => this.page.goto(`${new URL(this.page.url()).origin}/?plain`)

  /** A new screen takes no touch for a moment. */
  private settled = () => this.page.waitForTimeout(250)

  private async drag(from: [x: number, y: number], to: [x: number, y: number]): Promise<void> {
    const {mouse} = this.page
    await this.settled()
    await mouse.move(...from)
    await mouse.down()
    await mouse.move(...to, {steps: 5})
    await mouse.up()
  }

  /** Pulls the list down, so that it loads anew. */
  pull = () => this.drag([180, 200], [180, 400])
  swipeBack = () => this.drag([8, 400], [160, 410])
  /** Shows what can be done with a row. */
  async swipeRow(text: string | RegExp): Promise<void> {
    const {y} = (await (await this.top(text)).boundingBox())!
    await this.drag([300, y], [80, y + 4])
  }

  async scroll(by: number): Promise<void> {
    await this.settled()
    await this.page.mouse.move(180, 400)
    await this.page.mouse.wheel(0, by)
  }

  /** Where a page of the host has just gone, people look before they tap. */
  private looks = () => this.page.waitForFunction(() => trial.frontFor() > 550)

  /** Of several the topmost one: lists draw their rows in any order. */
  async top(text: string | RegExp): Promise<Locator> {
    await this.looks()
    const found = this.find(text)
    await expect(found.first()).toBeVisible()
    // Lists take out rows that nobody sees, also right now.
    const tops = await found.evaluateAll(all => all.map(one => (one.isConnected ? one.getBoundingClientRect().top : Infinity)))
    return found.nth(tops.indexOf(Math.min(...tops)))
  }

  private last = {time: 0, x: 0, y: 0}

  /** What has just come to where the last press was doesn't count yet, so people look first. */
  private async aim(control: Locator): Promise<void> {
    // A row at the list's edge would be moved by the press itself.
    await control.scrollIntoViewIfNeeded()
    const {x, y, width, height} = (await control.boundingBox())!
    const before = this.last
    this.last = {time: Date.now(), x: x + width / 2, y: y + height / 2}
    if (Math.hypot(this.last.x - before.x, this.last.y - before.y) > 40) return
    await control.click({trial: true})
    await this.page.waitForTimeout(550)
  }

  /** A finger is down for a moment: what it presses must not move away meanwhile. */
  async press(control: Locator): Promise<void> {
    await this.looks()
    // A list may still be moving.
    if (Date.now() < this.last.time + 500) await control.click({trial: true})
    // A list may be drawing its rows anew.
    await control.waitFor()
    await this.aim(control)
    await control.click({delay: 60})
    this.last.time = Date.now()
  }

  tap = async (text: string | RegExp) => this.press(await this.top(text))
  async tapTwice(text: string | RegExp): Promise<void> {
    const control = await this.top(text)
    await this.aim(control)
    await control.dblclick()
  }

  /** Presses until something opens. */
  hold = async (text: string | RegExp) => (await this.top(text)).click({delay: 700})

  /** Types into the field that has the focus, or into the one with a placeholder. */
  type(text: string, placeholder?: string): Promise<void> {
    const field = placeholder ? this.in().getByPlaceholder(placeholder) : this.in().locator(':focus')
    return field.and(this.in().locator(':not([aria-hidden=true] *)')).fill(text)
  }
  /** A failure points at the story's own line. */
  sees = (text: string | RegExp) =>
    base.step(`sees ${String(text)}`, () => this.finds(this.find(text), this.package, text), {box: true})
  seesNot = (text: string | RegExp) => expect(this.find(text)).toHaveCount(0)
  /** What the host's own viewers, toasts and pickers show. */
  hostShows = (text: string) => this.finds(this.page.locator('#host').getByText(text), '', text)

  /** Where the machine looked away, a message that could be read since the phone was last touched counts, too. */
  private finds(found: Locator, where: string, text: string | RegExp): Promise<void> {
    const isIt = (message: string) => (typeof text === 'string' ? message === text : text.test(message))
    return expect(async () => {
      const messages = await this.page.evaluate(() => readMessages)
      if (!messages.some(message => message.where === where && isIt(message.text)))
        await expect(found.first()).toBeVisible({timeout: 1000})
    }).toPass({timeout: 30_000})
  }

  /**
   * Two texts don't cover one another. The page itself watches for them, from before they come: one may stand there for a
   * moment only.
   */
  standApart = (...texts: [string, string]) =>
    this.in()
      .locator('body')
      .evaluate((body, wanted) => {
        const placeOf = (text: string) =>
          [...body.querySelectorAll('*')].findLast(one => one.textContent === text)?.getBoundingClientRect()
        return new Promise<void>(resolve => {
          const look = () => {
            const [one, other] = wanted.map(placeOf)
            if (one && other && (one.bottom < other.top || other.bottom < one.top)) resolve()
            else requestAnimationFrame(look)
          }
          look()
        })
      }, texts)

  /** The server does what it is asked next by a path, but its answer doesn't arrive. */
  loseAnswer = (path: string) => this.page.route(`**/${path}`, route => route.fetch().then(() => route.abort()), {times: 1})

  /** What the server answers next by a path is on its way until it `arrives`; `made` waits until it has been sent. */
  async holdAnswer(path: string) {
    const [sent, held] = [Promise.withResolvers<void>(), Promise.withResolvers<void>()]
    const hold = async (route: Route) => {
      const response = await route.fetch()
      sent.resolve()
      await held.promise
      await route.fulfill({response})
    }
    await this.page.route(`**/${path}`, hold, {times: 1})
    return {made: () => sent.promise, arrives: held.resolve}
  }

  /** Somebody sets the phone's clock, by ms from the right time. */
  setClock = (by: number) =>
    this.page.frame(this.package)!.evaluate(ms => {
      const right = Date.now
      Date.now = () => right() + ms
    }, by)

  /** A moment passes: a story is quicker than people are, and its next tap would count as the second of two quick ones. */
  moment = () => this.setClock(1000)

  /** Uses a page of the host by two quick taps, as impatient people do. The second one may fall on ours, which then waits. */
  async tapOnHost(text: string | RegExp): Promise<void> {
    const control = this.page.locator('#host').getByText(text)
    await control.click({trial: true})
    const {x, y, width, height} = (await control.boundingBox())!
    await this.page.mouse.dblclick(x + width / 2, y + height / 2)
    await this.looks()
    await this.moment()
    // Our pages don't know where that was, so the next tap may be its second one wherever it falls.
    this.last = {time: Date.now(), x: NaN, y: NaN}
  }

  /** What the pages asked of the host by a method, oldest first. */
  calls = (method: string): Promise<unknown[][]> =>
    this.page.evaluate(name => trial.calls.filter(call => call.method === name).map(call => call.args), method)

  /** A value that the app keeps on the device. */
  kept = (key: string): Promise<any> =>
    this.page.evaluate(name => JSON.parse(localStorage.getItem(`mmkv.default\\${name}`) ?? 'null'), key)
}

declare global {
  const trial: Trial
  /** what was said in passing since the phone was last touched, could be read, and has gone again */
  var readMessages: {where: string; text: string}[]
}

/** Runs in every frame of the phone before anything else does. */
function keepMessages(): void {
  const standing = new Map<Element, number>()
  const phone = top as Window & typeof globalThis
  const forget = () => (phone.readMessages = [])
  if (phone === window) forget()
  addEventListener('pointerdown', forget, true)
  const look = () => {
    const now = performance.now()
    for (const message of document.querySelectorAll('[role=alert], [role=status]'))
      if (!standing.has(message)) standing.set(message, now)
    for (const [message, since] of standing) {
      if (message.isConnected) continue
      standing.delete(message)
      if (now - since > 500) phone.readMessages.push({where: window.name, text: message.textContent})
    }
  }
  new MutationObserver(look).observe(document, {childList: true, subtree: true})
}

/** A busy machine may need longer for what a story does before an answer arrives than the app would wait for it. */
function waitForAnswers(): void {
  Object.defineProperty(XMLHttpRequest.prototype, 'timeout', {value: 0, writable: true})
}

async function newPhone(browser: Browser): Promise<Page> {
  const page = await browser.newPage(screen)
  await page.addInitScript(keepMessages)
  await page.addInitScript(waitForAnswers)
  return page
}

/** "12月3日", as the phone's own clock shows it. */
export const dayText = (time: number): string =>
  new Date(time).toLocaleDateString('zh-CN', {timeZone: 'Asia/Shanghai', month: 'long', day: 'numeric'})

const screen = {viewport: {width: 375, height: 667}, locale: 'zh-CN', timezoneId: 'Asia/Shanghai'}

/**
 * Every worker has a phone and a company of its own. The phone is switched off and on between two stories, which is
 * much quicker than a new one.
 */
export const test = base.extend<{phone: Phone; partner: Phone; company: Company}, {server: string; kept: Page}>({
  server: [
    async ({}, use) => {
      const {url, close} = await start({ready: true})
      await use(url)
      await close()
    },
    {scope: 'worker'},
  ],
  kept: [
    async ({browser}, use) => {
      const page = await newPhone(browser)
      await use(page)
      await page.close()
    },
    {scope: 'worker'},
  ],
  company: async ({server, kept}, use) => {
    // Until it is left, the last story's page goes on asking and storing.
    await kept.goto(`${server}/trial/requests`)
    const company = new Company(server)
    await company.reset()
    await use(company)
  },
  phone: async ({kept, company}, use) => {
    await kept.evaluate(() => localStorage.clear())
    await kept.goto(`${company.url}/?plain`)
    await use(new Phone(kept))
  },
  /** Somebody else's phone, for whoever talks with the first one. */
  partner: async ({browser, company}, use) => {
    const page = await newPhone(browser)
    await page.goto(`${company.url}/?plain`)
    await use(new Phone(page))
    await page.close()
  },
})

export {expect, type Phone}
