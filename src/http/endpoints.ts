import type {ByEnvironment} from '../../deployment/endpoints'

/** What a table has for an environment, which hosts name by a number or its text. */
export const ofEnvironment = <Value>(table: ByEnvironment<Value>, env: unknown): Value =>
  (Object.hasOwn(table, String(env)) ? table[String(env) as '1'] : undefined) ?? table.other
