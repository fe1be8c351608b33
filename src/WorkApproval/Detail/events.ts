import {AppEvents, useAppEvent} from '../../hostpage/appEvents'
import {pageEvents, usePage} from '../../hostpage/hooks'

/** What the screens above an approval's page tell it. */
export const {useTell, useTold} = pageEvents<{
  /** something was done with an approval, after which the next one shows, if there is one */
  acted: {id: string; next?: string}
  /** an approval has a group chat now */
  grouped: undefined
}>()

/** Without an id it is a new one. `by` is the host page that knows already. */
type Acted = {id?: string; by?: number}

/** Something was done with an approval, which may stand in lists and be open on several host pages. */
export const tellAll = (acted: Acted): void => AppEvents.$emit('approvalActed', acted)

export function useToldByAll(take: (id?: string) => void): void {
  const page = usePage()
  useAppEvent<Acted>('approvalActed', ({id, by}) => by !== page.id && take(id))
}
