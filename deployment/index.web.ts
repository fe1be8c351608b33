import type {EnvEndpoints} from './endpoints'
import type * as Phone from './index'

export {approvalClientIds} from './clientIds'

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
  4: endpoints('', '/api'),
}

export const defaultTenant: typeof Phone.defaultTenant = '00000000000000000000000000000000'
export const defaultToken: typeof Phone.defaultToken = ''

const api = `${origin}/api`
export const approvalHosts: typeof Phone.approvalHosts = {1: api, 2: origin, 3: api, 4: api, other: api}
export const storageHost: typeof Phone.storageHost = host
