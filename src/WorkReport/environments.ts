import {reportClientIds, reportHosts, statisticsHosts} from '../../deployment'

const of = <Value>(table: Record<string, Value> & {other: Value}, env: unknown): Value =>
  typeof env === 'string' && Object.hasOwn(table, env) ? table[env]! : table.other

/** The server of an environment. Only the texts "1" to "4" name one; everything else is the test server. */
export const getHost = (env: unknown): string => of(reportHosts, env)

/** By which client id tickets are asked for. */
export const getBClientId = (env: unknown): string => of(reportClientIds, env)

/** Where the pages with a team's statistics are. */
export const getStatisticsHost = (env: unknown): string => of(statisticsHosts, env)
