import type {EnvEndpoints} from './endpoints'
import type * as Phone from './index'

export {approvalClientIds, reportClientIds} from './clientIds'

/* The trial's company: all its servers are on the page's own address. */

const {origin, host} = location
const endpoints = (api: string, login: string): EnvEndpoints => ({
  baseURL: origin + api,
  baseURLLogin: origin + login,
  webSocketUrl: `ws://${host}/customer-im/ws/`,
  pubKeyLogin: '',
})

export const circleEndpoints: typeof Phone.circleEndpoints = {
  1: endpoints('/development', '/development-login'),
  2: endpoints('', '/api'),
  3: endpoints('', '/im-circle/api'),
  other: endpoints('', '/api'),
}

export const defaultTenant: typeof Phone.defaultTenant = '00000000000000000000000000000000'
export const defaultToken: typeof Phone.defaultToken = ''

const api = `${origin}/api`
export const approvalHosts: typeof Phone.approvalHosts = {1: api, 2: origin, 3: api, 4: api, other: api}
export const reportHosts: typeof Phone.reportHosts = {1: api, 2: api, 3: api, 4: api, other: api}
export const statisticsHosts: typeof Phone.statisticsHosts = {1: origin, 2: origin, 3: origin, other: origin}
export const groupHosts: typeof Phone.groupHosts = {2: api, 3: api, 4: api, other: api}
export const storageHost: typeof Phone.storageHost = host

const chat = (path: string) => ({baseURL: origin, webSocketUrl: `ws://${host}/customer-im/ws/${path}`})
export const serviceChat: typeof Phone.serviceChat = {other: chat('')}
export const recruitingChat: typeof Phone.recruitingChat = {other: chat('v2/')}
