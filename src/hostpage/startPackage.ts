import {FlatList, Image, LogBox, ScrollView} from 'react-native'
import {registerComponents, type Components, type Launchable} from '../device/components'
import {useAnswer} from '../http/useAnswer'
import {Blank} from '../ui/Blank'
import {Busy} from '../ui/Busy'
import {PagedList} from '../ui/lists/PagedList'
import {NavBar} from '../ui/NavBar'
import {useDrawer} from '../ui/overlays/drawers'
import {OverlayHost} from '../ui/overlays/OverlayHost'
import {Pressable} from '../ui/Press'
import {scaleFonts} from '../ui/Text'
import {createRoots} from './createRoots'
import {Screen} from './Screen'

type Package = {
  /** whether the phone's font size setting enlarges the texts */
  scalesFonts: boolean
  components: Components
}

/**
 * Those of a sub-app's roots that a package offers, by the names under which the host launches them. The sub-app is
 * loaded when the host launches one of them, not before.
 */
export const rootsOf = <Roots extends {[Name in keyof Roots]: () => Launchable}>(
  load: () => Roots,
  ...names: (keyof Roots & string)[]
): Components => Object.fromEntries(names.map(name => [name, () => load()[name]()]))

/** What every page is drawn with. A file is evaluated when something of it is first named, which this does. */
const common = () => [
  createRoots,
  Screen,
  NavBar,
  OverlayHost,
  useAnswer,
  useDrawer,
  Pressable,
  Blank,
  Busy,
  PagedList,
  FlatList,
  ScrollView,
  Image,
]

/** A package's start-up: runs once when the host loads it, and launches nothing. */
export function startPackage({scalesFonts, components}: Package): void {
  LogBox?.ignoreAllLogs()
  scaleFonts(scalesFonts)
  registerComponents(components)
  // The package has time until its first page comes, which would have to wait for this.
  setTimeout(common)
}
