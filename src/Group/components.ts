import type {Components} from '../device/components'
import {rootsOf} from '../hostpage/startPackage'
import type {GroupPackage} from './packages'
import type * as Routes from './routes'

/** The components of a package that carries these screens. */
export function groupComponents(settings: GroupPackage): Components {
  let roots: ReturnType<typeof Routes.groupRoots> | undefined
  const load = () => (roots ??= (require('./routes') as typeof Routes).groupRoots(settings))
  return rootsOf(load, 'UserSetting', 'GroupDetail', 'GroupNoticeList', 'MyApp')
}
