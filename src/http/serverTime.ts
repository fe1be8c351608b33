import {chinaTime} from '../text/times'

/** by how much the servers' clocks are ahead of the phone's, in ms: it may be minutes off */
let ahead = 0

/** Takes the time from the "Date" of an answer. */
export function setServerTime(date: string | null): void {
  const time = Date.parse(date ?? '')
  if (time) ahead = time - Date.now()
}

export const serverTime = (): number => Date.now() + ahead

/** The present day and hour where the phone is, also when its clock is off. */
export const rightNow = (): Date => new Date(serverTime())

/** The day in China, "YYYY-MM-DD". West of it a phone is still in the day before, and a list would end too early. */
export const serverDay = (): string => chinaTime(serverTime()).slice(0, 10)
