import {AppRegistry} from 'react-native'
import type * as Phone from './components'
import {trialHost} from './host.web'

type BrowserRegistry = {
  runApplication(name: string, launch: {rootTag: Element; initialProps: object}): {unmount(): void}
}

export const registerComponents: typeof Phone.registerComponents = components => {
  for (const [name, component] of Object.entries(components)) {
    AppRegistry.registerComponent(name, () => component().Component)
  }
  trialHost?.offers(Object.keys(components), (name, element, launch) => {
    components[name]!().asked?.(element, launch as Record<string, unknown>)
    const initialProps = {...launch, rootTag: element}
    const page = (AppRegistry as unknown as BrowserRegistry).runApplication(name, {rootTag: element, initialProps})
    return () => page.unmount()
  })
}
