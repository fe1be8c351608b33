/** The endpoints of an environment; `otherwise` is taken for an unknown one. */
export function endpointsOf<Endpoints>(
  table: Record<1 | 2 | 3 | 4, Endpoints>,
  env: unknown,
  otherwise: 1 | 2 | 3 | 4,
): Endpoints {
  return table[Number(env) as 1 | 2 | 3 | 4] ?? table[otherwise]
}
