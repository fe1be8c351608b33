import {approvalClientIds, approvalHosts} from '../../deployment'

const of = <Value>(table: Record<string, Value> & {other: Value}, env: unknown): Value =>
  typeof env === 'string' && Object.hasOwn(table, env) ? table[env]! : table.other

/** The server of an environment. Only the texts "1" to "4" name one; everything else is the default server. */
export const getHost = (env: unknown): string => of(approvalHosts, env)

/** By which client id tickets are asked for. */
export const getBClientId = (env: unknown): string => of(approvalClientIds, env)
