import {spawn, type ChildProcess} from 'node:child_process'
import type {ComponentType} from 'react'
import {AppRegistry, DeviceEventEmitter} from 'react-native'
import {act, create, type ReactTestRenderer, type ReactTestRendererJSON} from 'react-test-renderer'
import {components as listed, launchableBy, type Session} from '../trial/phone/components'

/*
 * Every component that the host can launch, on React Native's own code for Android, with its launch and the trial's
 * company behind it: finds what the browser doesn't show, such as an import that only exists there, a native module that
 * is asked for too early, or a row that can't be drawn.
 */

// The first page compiles React Native, where nothing is in the cache yet.
jest.setTimeout(120_000)

/** The last test is over. What its pages still wait for would keep Jest from ending, or come in the middle of another file. */
let isOver = false
const asked: XMLHttpRequest[] = []
const {setTimeout: begin} = globalThis
globalThis.setTimeout = ((then: () => void, pause?: number) => begin(() => isOver || then(), pause).unref()) as typeof begin

const nowhere = 'http://company'
Object.assign(globalThis, {location: {origin: nowhere, host: 'company'}})
jest.mock('../deployment', () => jest.requireActual('../deployment/index.web'))

/** What stands on each component once the company has answered. Pages beside a title that was never measured stay away. */
const shown: Record<string, string> = {
  circle: '马晓东',
  workApproval: '·23',
  approvalHome: '·23',
  approvalHomeChannel: '·23',
  approvalDetails: 'p1001',
  approvalLaunchList: '入职审批',
  approvalSubmitted: '催办',
  approvalCopyToMy: '已读',
  approvalStatistics: '小时',
  approvalOperation: '添加抄送人',
  customerServer: '陈志远',
  customer: '官网客服',
  workReport: '李佳宁',
  workReportChannel: '李佳宁',
  reportManageTeam: '我创建的',
  reportSetting: '新汇报人员通知',
  reportMoreTemplate: '汇报日历',
  reportSearchPage: '验收',
  reportDetail: '所属日期',
  reportStatistics: '汇报统计',
  reportSchedule: '汇报日历',
  reportSort: '今日完成工作',
  teamStatisics: '汇报统计',
  reportInformList: '李佳宁',
  personReportList: '今日完成工作',
  reportSelectContact: '远山科技',
  UserSetting: '林晓彤',
  GroupDetail: '10人已读',
  GroupNoticeList: '陈志远',
  MyApp: '刘思雨',
  customerServerHrm: '薛宝儿',
  hrmApp: '林晓彤',
}

const packages = ['main', 'hrm', 'group']

const components: [name: string, inPackage: string, provider: () => ComponentType][] = []
let loading = ''
jest.spyOn(AppRegistry, 'registerComponent').mockImplementation((name, provider) => {
  components.push([name, loading, provider as () => ComponentType])
  return name
})

for (const name of packages) {
  loading = name
  require(`../${name}`)
}

let company: ChildProcess
let address = ''

beforeAll(async () => {
  company = spawn(process.execPath, ['--disable-warning=ExperimentalWarning', `${__dirname}/phone/company.mjs`])
  address = await new Promise(resolve => company.stdout!.once('data', text => resolve(String(text).trim())))
  const {open} = XMLHttpRequest.prototype
  XMLHttpRequest.prototype.open = function (method: string, url: string | URL) {
    asked.push(this)
    open.call(this, method, String(url).replace(nowhere, address), true)
  }
})
afterAll(() => {
  isOver = true
  for (const request of asked) request.onload = request.onerror = () => undefined
  company.kill()
})

type Drawn = ReactTestRendererJSON | string | (ReactTestRendererJSON | string)[] | null

const textsIn = (drawn: Drawn): string[] => {
  if (drawn === null) return []
  if (typeof drawn === 'string') return [drawn]
  return Array.isArray(drawn) ? drawn.flatMap(textsIn) : textsIn(drawn.children)
}

const controls = ['button', 'imagebutton', 'checkbox', 'radio', 'tab', 'link', 'switch']

/** What a screen reader can't reach, as it stands within another control, and what it has no name for. */
function hiddenIn(drawn: Drawn, around?: string): string[] {
  if (drawn === null || typeof drawn === 'string') return []
  if (Array.isArray(drawn)) return drawn.flatMap(one => hiddenIn(one, around))
  const {accessibilityRole, role = accessibilityRole, accessibilityLabel, 'aria-label': label = accessibilityLabel} = drawn.props
  if (!controls.includes(role)) return hiddenIn(drawn.children, around)
  const name: string = label || textsIn(drawn).join('')
  const fault = around ? [`${name} in ${around}`] : name ? [] : [`a ${role} without a name`]
  return [...fault, ...hiddenIn(drawn.children, name || role)]
}

test.each(packages)('the package %s offers what the trial phone lists of it', name => {
  const onPhone = Object.values(listed).flatMap(({list}) => list.filter(component => component.package === name))
  const offered = components.filter(([, inPackage]) => inPackage === name).map(([component]) => component)
  expect(offered.sort()).toEqual(onPhone.map(component => component.name).sort())
})

test.each(components)('%s of the package %s shows what the company knows', async (name, inPackage, provider) => {
  const {event, payload} = launchableBy(name, inPackage)!
  const session: Session = await (await fetch(`${address}/trial/session`)).json()
  const Root = provider()
  let page: ReactTestRenderer | undefined
  await act(async () => {
    page = create(<Root />)
  })
  await act(async () => DeviceEventEmitter.emit(event, payload(session, {})))
  const shows = () => textsIn(page!.toJSON() as Drawn).includes(shown[name]!)
  const end = Date.now() + 30_000
  while (!shows() && Date.now() < end) await act(() => new Promise(resolve => setTimeout(resolve, 30)))
  const drawn = page!.toJSON() as Drawn
  await act(async () => page!.unmount())
  expect(textsIn(drawn)).toContain(shown[name])
  expect(hiddenIn(drawn)).toEqual([])
})
