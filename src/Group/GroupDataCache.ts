import {stored} from '../device/storage'
import {isRecord} from '../text/json'

/** Group id -> the last record that the server gave of the group. Empty until it has been read from the device. */
let groupDataList: Record<string, unknown> = {}

export const GroupDataCache = {
  /** Nobody waits for it: the start-up goes on, and the cache fills afterwards. */
  init(): void {
    setTimeout(() => {
      const kept = stored('groupDataList')
      if (isRecord(kept)) groupDataList = kept
    })
  },
  get: (groupId: string): unknown => groupDataList[groupId],
}
