import {LogBox} from 'react-native'
import {registerComponents, type Components} from '../device/components'
import {scaleFonts} from '../ui/Text'

type Package = {
  /** whether the phone's font size setting enlarges the texts */
  scalesFonts: boolean
  components: Components
}

/** A package's start-up: runs once when the host loads it, and launches nothing. */
export function startPackage({scalesFonts, components}: Package): void {
  LogBox?.ignoreAllLogs()
  scaleFonts(scalesFonts)
  registerComponents(components)
}
