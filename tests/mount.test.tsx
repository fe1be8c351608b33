import axios, {type AxiosAdapter} from 'axios'
import {spawn, type ChildProcess} from 'node:child_process'
import http from 'node:http'
import type {ComponentType} from 'react'
import {AppRegistry, DeviceEventEmitter} from 'react-native'
import {act, create, type ReactTestRenderer, type ReactTestRendererJSON} from 'react-test-renderer'
import {launchableBy, type Session} from '../trial/phone/components'

/*
 * Every component that the host can launch, on React Native's own code for Android, with its launch and the trial's
 * company behind it: finds what the browser doesn't show, such as an import that only exists there, a native module that
 * is asked for too early, or a row that can't be drawn.
 */

// The first page compiles React Native, where nothing is in the cache yet.
jest.setTimeout(120_000)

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

const packages = {main: 30, hrm: 2, group: 4}

const components: [name: string, inPackage: string, provider: () => ComponentType][] = []
let loading = ''
jest.spyOn(AppRegistry, 'registerComponent').mockImplementation((name, provider) => {
  components.push([name, loading, provider as () => ComponentType])
  return name
})

const counts = Object.entries(packages).map(([name, count]) => {
  const before = components.length
  loading = name
  require(`../${name}`)
  return [name, components.length - before, count] as const
})

let company: ChildProcess
let address = ''

const ask: AxiosAdapter = config =>
  new Promise((resolve, reject) => {
    const url = axios.getUri(config).replace(nowhere, address)
    // A line that is kept may be closed by the server while a page is still being compiled.
    const request = http.request(
      url,
      {agent: false, method: config.method, headers: JSON.parse(JSON.stringify(config.headers))},
      reply => {
        let data = ''
        reply.setEncoding('utf8').on('data', text => (data += text))
        reply.on('end', () => resolve({data, status: reply.statusCode ?? 0, statusText: '', headers: {}, config}))
      },
    )
    request.on('error', reject).end(config.data)
  })

beforeAll(async () => {
  axios.defaults.adapter = ask
  company = spawn(process.execPath, ['--disable-warning=ExperimentalWarning', `${__dirname}/phone/company.mjs`])
  address = await new Promise(resolve => company.stdout!.once('data', text => resolve(String(text).trim())))
})
afterAll(() => company.kill())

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

test.each(counts)('the package %s registers %i components', (_name, registered, expected) => expect(registered).toBe(expected))

test.each(components)('%s of the package %s shows what the company knows', async (name, inPackage, provider) => {
  const {event, payload} = launchableBy(name, inPackage)!
  const reply = await axios.get<Session>(`${nowhere}/trial/session`)
  const Root = provider()
  let page: ReactTestRenderer | undefined
  await act(async () => {
    page = create(<Root />)
  })
  await act(async () => DeviceEventEmitter.emit(event, payload(reply.data, {})))
  const shows = () => textsIn(page!.toJSON() as Drawn).includes(shown[name]!)
  const end = Date.now() + 30_000
  while (!shows() && Date.now() < end) await act(() => new Promise(resolve => setTimeout(resolve, 30)))
  const drawn = page!.toJSON() as Drawn
  await act(async () => page!.unmount())
  expect(textsIn(drawn)).toContain(shown[name])
  expect(hiddenIn(drawn)).toEqual([])
})
