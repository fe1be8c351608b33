/** Where the servers of one environment are. */
export type EnvEndpoints = {
  /** the sub-app's API service */
  baseURL: string
  /** the chat's WebSocket */
  webSocketUrl: string
  /** the login service */
  baseURLLogin: string
  /** base64 text of the RSA public key that encrypts the password of a login */
  pubKeyLogin: string
}

/** 1 development, 2 test, 3 experience, 4 production; `other` is for those without an entry, and for what is no environment */
export type ByEnvironment<Value> = Partial<Record<'1' | '2' | '3' | '4', Value>> & {other: Value}

/** Where the chats of one environment are. */
export type ChatEndpoints = Pick<EnvEndpoints, 'baseURL' | 'webSocketUrl'>
