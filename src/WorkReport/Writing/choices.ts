import {store, stored} from '../../device/storage'
import {numberOf, recordOf, textOf} from '../../text/json'
import type {Details} from './requests'

/*
 * What the user chooses for a report beside its fields. The servers keep it with a draft, but don't tell it again, so the
 * phone does.
 */

export type Choices = Partial<Pick<Details, 'period' | 'emergency' | 'tellsChat'>>

export const urgencyOf = (value: unknown): Details['emergency'] => ([2, 3] as const).find(one => one === numberOf(value)) ?? 1

export function keepChoices(draft: string, choices: Choices): void {
  const all = stored('reportChoices')
  store('reportChoices', {...all, [draft]: {...recordOf(all[draft]), ...choices}})
}

/** Once the draft was sent, or was left empty, they hold no longer: `isBegun` tells. */
export function choicesFor(draft: string, isBegun: boolean): Choices {
  const {[draft]: found, ...others} = stored('reportChoices')
  if (found && !isBegun) store('reportChoices', others)
  if (!found || !isBegun) return {}
  const {period, emergency, tellsChat} = recordOf(found)
  const {date, shown} = recordOf(period)
  return {
    ...(date ? {period: {date: textOf(date), shown: textOf(shown)}} : {}),
    ...(emergency ? {emergency: urgencyOf(emergency)} : {}),
    tellsChat: tellsChat === true,
  }
}
