import type {EnvEndpoints, Environments} from '../../deployment/endpoints'

/** The endpoints of an environment; `otherwise` is taken for an unknown one. */
export function endpointsOf(table: Environments, env: unknown, otherwise: keyof Environments): EnvEndpoints {
  return table[Number(env) as keyof Environments] ?? table[otherwise]
}
