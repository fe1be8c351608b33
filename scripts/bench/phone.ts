// A cheap phone: Chromium, slowed down, with the trial phone in it. Measures what happens on its screen.
import {setTimeout} from 'node:timers/promises'
import {chromium, type Frame} from 'playwright-core'
import {chromiumPath} from '../chromium.ts'

/** A cheap phone is about four times as slow as a usual desktop, which does the work in `slownessOfPhone` in 3.5 ms. */
const phoneNeeds = 4 * 3.5
/** as a thumb skims through posts: pixels, and pixels a millisecond */
const stroke = {length: 3000, speed: 1.5}
export const longFrame = 25

/** `change` is how much faster or slower this machine became meanwhile. */
export type Try<Figure> = {figure: Figure; change: number}

/** What else runs on a machine changes its speed within seconds. The tries count in which it stayed most the same. */
export const surest = <Figure>(tries: Try<Figure>[]): Figure[] =>
  tries
    .toSorted((one, other) => one.change - other.change)
    .slice(0, Math.ceil(0.6 * tries.length))
    .map(({figure}) => figure)

export const median = (times: number[]): number => times.toSorted((a, b) => a - b)[times.length >> 1]!
export const mean = (shares: number[]): number => shares.reduce((sum, one) => sum + one, 0) / shares.length

export async function openPhone(url: string) {
  const browser = await chromium.launch({
    executablePath: chromiumPath,
    args: ['--disable-gpu', '--disable-background-networking', '--no-first-run'],
  })
  let {page, devtools} = await openWindow()
  /** how much this machine was slowed down each time */
  const rates: number[] = []

  async function openWindow() {
    const opened = await browser.newPage({
      viewport: {width: 375, height: 667},
      locale: 'zh-CN',
      timezoneId: 'Asia/Shanghai',
      hasTouch: true,
    })
    return {page: opened, devtools: await opened.context().newCDPSession(opened)}
  }

  /** With each phone that has been switched on in it, a window becomes slower. */
  async function renewWindow(): Promise<void> {
    await page.close()
    ;({page, devtools} = await openWindow())
  }

  /** How much slower than this machine the phone is now. Leaves nothing to be cleared away during what follows. */
  async function slownessOfPhone(): Promise<number> {
    const times = await page.evaluate(() => {
      const names = Array.from({length: 20_000}, (_, id) => `row ${(id * 7919) % 20_000}`)
      const places = new Uint16Array(names.length)
      return Array.from({length: 25}, () => {
        const began = performance.now()
        names.forEach((_, place) => (places[place] = place))
        places.sort((a, b) => (names[a]! < names[b]! ? -1 : 1))
        return performance.now() - began
      })
    })
    return Math.max(1, phoneNeeds / median(times))
  }

  /** Does something at the phone's speed. All else goes at this machine's own. */
  async function slowly<Figure>(task: () => Promise<Figure>): Promise<Try<Figure>> {
    const rate = await slownessOfPhone()
    rates.push(rate)
    await devtools.send('Emulation.setCPUThrottlingRate', {rate})
    const figure = await task()
    await devtools.send('Emulation.setCPUThrottlingRate', {rate: 1})
    return {figure, change: Math.abs(Math.log((await slownessOfPhone()) / rate))}
  }

  /** The phone just switched on, with a package loaded and `kept` on the device. */
  async function switchOn(kept: Record<string, unknown> = {}, inPackage = 'main'): Promise<Frame> {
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
    return page.frame(inPackage)!
  }

  /** The time from the tap to the answer on the screen. */
  async function tap(frame: Frame, tapped: string, answer: string): Promise<Try<number>> {
    const time = await slowly(() => timeOfTap(frame, tapped, answer))
    await page.waitForTimeout(1200)
    return time
  }

  async function timeOfTap(frame: Frame, tapped: string, answer: string): Promise<number> {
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
    return (await answered) - (await released)
  }

  /** The time from the key to the letter on the screen. */
  async function typeLetter(frame: Frame): Promise<Try<number>> {
    const letter = await frame.evaluateHandle(() => {
      const drawn = new Promise<number>(resolve => {
        let pressed = 0
        addEventListener('keydown', ({timeStamp}) => (pressed = timeStamp), {once: true, capture: true})
        const draw = () => scheduler.postTask(() => resolve(performance.now() - pressed), {priority: 'user-blocking'})
        addEventListener('input', () => requestAnimationFrame(draw), {once: true, capture: true})
      })
      return {drawn}
    })
    return slowly(async () => {
      await page.keyboard.press('a')
      return letter.evaluate(({drawn}) => drawn)
    })
  }

  /** Scrolls by finger, as if the screen had no upper edge, and tells how many of the frames take too long. */
  async function longFramesIn(frame: Frame): Promise<Try<number>> {
    return slowly(async () => {
      const frames = frame.evaluate(
        () =>
          new Promise<number[]>(resolve => {
            const drawn: number[] = []
            const draw = (time: number) => {
              drawn.push(time)
              requestAnimationFrame(draw)
            }
            requestAnimationFrame(draw)
            addEventListener('skimmed', () => resolve(drawn.slice(1).map((time, at) => time - drawn[at]!)), {once: true})
          }),
      )
      await skim()
      await frame.evaluate(() => dispatchEvent(new Event('skimmed')))
      const times = await frames
      return times.filter(time => time > longFrame).length / times.length
    })
  }

  async function skim(): Promise<void> {
    const touch = (type: 'touchStart' | 'touchMove', way: number) =>
      devtools.send('Input.dispatchTouchEvent', {type, touchPoints: [{x: 180, y: 560 - way}]})
    const moves = [touch('touchStart', 0)]
    const began = performance.now()
    for (let way = 0; way < stroke.length;) {
      await setTimeout(8)
      way = Math.min(stroke.length, stroke.speed * (performance.now() - began))
      // A slow phone doesn't hold up the finger.
      moves.push(touch('touchMove', way))
    }
    await Promise.all(moves)
    await devtools.send('Input.dispatchTouchEvent', {type: 'touchEnd', touchPoints: []})
  }

  return {
    /** its window as it is now */
    page: () => page,
    rates,
    renewWindow,
    slowly,
    switchOn,
    tap,
    typeLetter,
    longFramesIn,
    close: () => browser.close(),
  }
}

export type CheapPhone = Awaited<ReturnType<typeof openPhone>>

/**
 * Resolves when what bears a label or text changes on the screen, to the time at which that was drawn. Without a text
 * any text counts. Runs in the frame.
 */
export function changeOf(text: string | undefined): Promise<number> {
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
