import type {ByEnvironment, ChatEndpoints, EnvEndpoints} from './endpoints'

export {approvalClientIds, reportClientIds} from './clientIds'

/*
 * Everything that belongs to one deployment: hosts, keys, client ids, the default tenant.
 * Replace the example.com hosts before a package is built for a company.
 */

const keyA = ''
const keyB = ''

export const circleEndpoints: ByEnvironment<EnvEndpoints> = {
  1: {
    baseURL: 'http://dev-feed.example.com:4088',
    baseURLLogin: 'http://dev-login.example.com:4000',
    webSocketUrl: 'ws://dev-socket.example.com:4088/ws/',
    pubKeyLogin: keyA,
  },
  2: {
    baseURL: 'https://test.example.com',
    baseURLLogin: 'http://test-login.example.com:8080/api',
    webSocketUrl: 'wss://test-gateway.example.com/customer-im/ws/',
    pubKeyLogin: keyA,
  },
  3: {
    baseURL: 'https://experience.example.com',
    baseURLLogin: 'https://experience.example.com/im-circle/api',
    webSocketUrl: 'wss://beta-gateway.example.com/customer-im/ws/',
    pubKeyLogin: keyB,
  },
  other: {
    baseURL: 'https://www.example.com',
    baseURLLogin: 'https://login.example.com/api',
    webSocketUrl: 'wss://gateway.example.com/customer-im/ws/',
    pubKeyLogin: keyB,
  },
}

/** The tenant whose feed is shown when the host names none: 32 lowercase hexadecimal characters. */
export const defaultTenant = '00000000000000000000000000000000'

/** The bearer token that the work circle holds until the host has given one. */
export const defaultToken = ''

/** The approval servers. */
export const approvalHosts = {
  1: 'https://dev-approval.example.com:8081',
  2: 'https://test.example.com',
  3: 'https://experience.example.com/api',
  4: 'https://www.example.com/api',
  other: 'https://office.example.com/api',
}

/** The report servers. Their web pages lie beside "api". */
export const reportHosts = {
  1: 'http://dev-report.example.com:8084/api',
  2: 'http://test-report.example.com/api',
  3: 'http://experience-report.example.com/api',
  4: 'http://report.example.com/api',
  other: 'http://test-report.example.com/api',
}

/** Where the statistics of a team are shown. */
export const statisticsHosts = {
  1: 'http://dev-statistics.example.com',
  2: 'http://test-statistics.example.com',
  3: 'http://experience-statistics.example.com',
  other: 'http://statistics.example.com',
}

/** The servers of the group chats. */
export const groupHosts = {
  2: 'http://test.example.com/api',
  3: 'https://experience.example.com/api',
  4: 'https://www.example.com/api',
  other: 'http://dev-group.example.com:4000',
}

/** Pictures at this host can be asked for in a smaller size. */
export const storageHost: string = 'storage.example.com'

const serviceGateways = {2: 'test-gateway.example.com', 3: 'beta-gateway.example.com', 4: 'gateway.example.com'}
const chatEndpoints = (port: string, path: string): ByEnvironment<ChatEndpoints> => {
  const at = (host: string) => ({baseURL: `https://${host}`, webSocketUrl: `wss://${host}/customer-im/ws/${path}`})
  return {
    2: at(serviceGateways[2]),
    3: at(serviceGateways[3]),
    4: at(serviceGateways[4]),
    other: {baseURL: 'http://dev-service.example.com:9080', webSocketUrl: `ws://dev-service.example.com:${port}`},
  }
}

/** The chats between customers and the service, and those between candidates and recruiters. */
export const serviceChat = chatEndpoints('9002/ws/', '')
export const recruitingChat = chatEndpoints('9802', 'v2/')
