import type {ComponentType} from 'react'
import {AppRegistry} from 'react-native'

/** What the host can launch under a name. */
export type Launchable = {
  Component: ComponentType<any>
  /** The host asks for a page, before anything of it is drawn. `tag` is the page's own, and `Component` gets it too. */
  asked?: (tag: unknown, properties: Record<string, unknown>) => void
}

/** Launch name -> what the host gets for it. It is made only when the host asks for it. */
export type Components = Record<string, () => Launchable>

type Run = (parameters: {rootTag: number; initialProps?: Record<string, unknown>}, displayMode?: number) => void

export function registerComponents(components: Components): void {
  for (const [name, component] of Object.entries(components)) {
    AppRegistry.registerComponent(name, () => component().Component)
    const draw = AppRegistry.getRunnable(name) as Run | undefined
    if (!draw) continue
    const run: Run = (parameters, displayMode) => {
      component().asked?.(parameters.rootTag, parameters.initialProps ?? {})
      draw(parameters, displayMode)
    }
    AppRegistry.registerRunnable(name, run as never)
  }
}
