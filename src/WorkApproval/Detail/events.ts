import {AppEvents, useAppEvent} from '../../hostpage/appEvents'
import {pageEvents, usePage} from '../../hostpage/page'

/** What the screens above an approval's page tell it. */
export const {useTell, useTold} = pageEvents<{
  /** something was done with an approval */
  acted: {id: string; show: 'next' | 'again'}
  /** an approval has a group chat now */
  grouped: undefined
}>()

type Acted = {id: string; by?: number}

/** Something was done with an approval, which may be open on several host pages; `by` is the one that knows already. */
export const tellAll = (acted: Acted): void => void AppEvents.$emit('approvalActed', acted)

export function useToldByAll(take: (id: string) => void): void {
  const page = usePage()
  useAppEvent<Acted>('approvalActed', ({id, by}) => by !== page.id && take(id))
}
