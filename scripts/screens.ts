// Takes the picture of the README: some of the app's screens, as the trial phone shows them.
import {join} from 'node:path'
import {chromium} from 'playwright-core'
import sharp from 'sharp'
import {buildForTrial} from '../trial/bundles.ts'
import {start} from '../trial/serve.ts'
import {chromiumPath} from './chromium.ts'

const shown = ['circle', 'workApproval', 'approvalStatistics', 'workReport', 'customerServer', 'MyApp']
const screen = {width: 375, height: 720}
const gap = 24

await buildForTrial()
const {url, close} = await start({ready: true})
const browser = await chromium.launch({executablePath: chromiumPath})
const pictures: Buffer[] = []
for (const component of shown) {
  const page = await browser.newPage({viewport: screen, locale: 'zh-CN', timezoneId: 'Asia/Shanghai'})
  await page.goto(`${url}/?plain&open=${component}`)
  await page.waitForLoadState('networkidle')
  await page.waitForTimeout(1000)
  pictures.push(await page.screenshot())
}
await browser.close()
await close()

const width = shown.length * (screen.width + gap) - gap
await sharp({create: {width, height: screen.height, channels: 4, background: 'transparent'}})
  .composite(pictures.map((input, at) => ({input, left: at * (screen.width + gap), top: 0})))
  .webp({quality: 85})
  .toFile(join(import.meta.dirname, '../trial/screens.webp'))
