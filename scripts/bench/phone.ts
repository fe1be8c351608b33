// A cheap phone: Chromium, slowed down, with the trial phone in it. Measures what happens on its screen.
import {chromium, type Frame} from 'playwright-core'
import {chromiumPath} from '../chromium.ts'

/** A cheap phone is about four times as slow as a usual desktop, which does the work in `slownessOfPhone` in 10.5 ms. */
const phoneNeeds = 4 * 10.5
/** as a thumb skims through posts: pixels, and pixels a second */
const skimming = {yDistance: -30_000, speed: 1500}
export const longFrame = 25

export const median = (times: number[]): number => times.toSorted((a, b) => a - b)[times.length >> 1]!

export async function openPhone(url: string) {
  const browser = await chromium.launch({
    executablePath: chromiumPath,
    args: ['--disable-gpu', '--disable-background-networking', '--no-first-run'],
  })
  let {page, devtools} = await openWindow()
  let rate = 1
  /** how much each window was slowed down */
  const rates: number[] = []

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

  /** What isn't measured goes at this machine's own speed. */
  async function quickly(task: () => Promise<void>): Promise<void> {
    await devtools.send('Emulation.setCPUThrottlingRate', {rate: 1})
    await task()
    await devtools.send('Emulation.setCPUThrottlingRate', {rate})
  }

  /** The phone just switched on, with a package loaded and `kept` on the device. */
  async function switchOn(kept: Record<string, unknown> = {}, inPackage = 'main'): Promise<Frame> {
    await quickly(async () => {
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
    })
    return page.frame(inPackage)!
  }

  /** The time from the tap to the answer on the screen. */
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

  /** Scrolls on and on, and tells how many of the frames take too long. */
  async function longFramesIn(frame: Frame): Promise<number> {
    const frames = frame.evaluate(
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
    const times = await frames
    return times.filter(time => time > longFrame).length / times.length
  }

  return {
    /** its window as it is now */
    page: () => page,
    rates,
    renewWindow,
    quickly,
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
