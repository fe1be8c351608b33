/**
 * A parameter of an address, as it stands there, not decoded. Only what lies between the first and a second "?"
 * counts, and the last parameter of a name.
 */
export function queryValue(address: string, name: string): string | undefined {
  const pairs = [...(address.split('?')[1] ?? '').matchAll(/([^=& ]+)[= ]+([^& ]+)/g)]
  return pairs.findLast(([, key]) => key === name)?.[2]
}

const added = (address: string, parameters: Record<string, string>): string => {
  const pairs = Object.entries(parameters).map(([name, value]) => `${name}=${encodeURIComponent(value)}`)
  return (address.includes('?') ? '&' : '?') + pairs.join('&')
}

/** An address with further parameters, each value encoded. */
export function withParameters(address: string, parameters: Record<string, string>): string {
  const [page = '', ...anchor] = address.split('#')
  return [page + added(page, parameters), ...anchor].join('#')
}

/** An address with parameters at its very end, for pages that find their way by what stands behind the "#". */
export const withLastParameters = (address: string, parameters: Record<string, string>): string =>
  address + added(address, parameters)

/** Whether a web view may open it: other schemes reach into the phone. */
export const isWebPage = (address: string): boolean => /^https?:\/\//i.test(address)
