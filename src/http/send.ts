import axios from 'axios'

export type Request = {
  method: 'GET' | 'POST' | 'PUT' | 'DELETE'
  baseURL?: string
  path: string
  query?: object
  body?: unknown
  headers?: Record<string, string>
  responseType?: 'json' | 'blob'
  /** in ms; without it a request waits as long as it takes */
  timeout?: number
  onProgress?: (loaded: number, total: number) => void
}

export type Reply = {status: number; body: unknown}

/**
 * Sends one request. Resolves with every reply, whatever its status; rejects only where there is none
 * (no network, no answer in time).
 */
export async function send({path, query, body, onProgress, ...request}: Request): Promise<Reply> {
  const reply = await axios.request({
    ...request,
    url: path,
    params: query,
    data: body,
    validateStatus: () => true,
    onUploadProgress: onProgress && (({loaded, total}) => onProgress(loaded, total ?? loaded)),
  })
  return {status: reply.status, body: reply.data}
}
