import type {ComponentType} from 'react'
import {AppRegistry} from 'react-native'

/** Launch name -> the root that the host gets for it. A root is made only when the host asks for it. */
export type Components = Record<string, () => ComponentType<any>>

export function registerComponents(components: Components): void {
  for (const [name, root] of Object.entries(components)) AppRegistry.registerComponent(name, root)
}
