import {isRecord} from '../text/json'

/** What every server answers. */
export type ApiEnvelope<Data = unknown> = {
  code: number
  message?: string
  data: Data
  /** server time in ms, where a call gives it */
  timestamp?: number
  /** a total beside the data, where a call gives it */
  count?: number
}

export const SUCCESS = 10200

export const isEnvelope = (body: unknown): body is ApiEnvelope => isRecord(body) && 'code' in body
