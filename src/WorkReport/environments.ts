import {reportClientIds, reportHosts, statisticsHosts} from '../../deployment'
import {ofNamedEnvironment} from '../office/environments'

/** The server of an environment. Only the texts "1" to "4" name one; everything else is the test server. */
export const getHost = (env: unknown): string => ofNamedEnvironment(reportHosts, env)

/** By which client id tickets are asked for. */
export const getBClientId = (env: unknown): string => ofNamedEnvironment(reportClientIds, env)

/** Where the pages with a team's statistics are. */
export const getStatisticsHost = (env: unknown): string => ofNamedEnvironment(statisticsHosts, env)
