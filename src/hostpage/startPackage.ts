import {LogBox} from 'react-native'
import {registerComponents, type Components, type Launchable} from '../device/components'
import {scaleFonts} from '../ui/Text'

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

/** A package's start-up: runs once when the host loads it, and launches nothing. */
export function startPackage({scalesFonts, components}: Package): void {
  LogBox?.ignoreAllLogs()
  scaleFonts(scalesFonts)
  registerComponents(components)
}
