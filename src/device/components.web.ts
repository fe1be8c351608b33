import {AppRegistry} from 'react-native'
import type * as Phone from './components'
import {trialHost} from './host.web'

type BrowserRegistry = {
  runApplication(name: string, launch: {rootTag: Element; initialProps: object}): {unmount(): void}
}

export const registerComponents: typeof Phone.registerComponents = components => {
  for (const [name, root] of Object.entries(components)) AppRegistry.registerComponent(name, root)
  trialHost?.offers(Object.keys(components), (name, element, launch) => {
    const page = (AppRegistry as unknown as BrowserRegistry).runApplication(name, {rootTag: element, initialProps: launch})
    return () => page.unmount()
  })
}
