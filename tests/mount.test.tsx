import {AppRegistry} from 'react-native'
import {act, create, type ReactTestRenderer} from 'react-test-renderer'
import type {ComponentType} from 'react'

/*
 * Every component that the host can launch, on React Native's own code for Android: finds what the browser doesn't
 * show, such as an import that only exists there, or a native module that is asked for too early.
 */

// The first page compiles React Native, where nothing is in the cache yet.
jest.setTimeout(120_000)

const packages = {main: 30, hrm: 2, group: 4}

const components: [name: string, provider: () => ComponentType][] = []
jest.spyOn(AppRegistry, 'registerComponent').mockImplementation((name, provider) => {
  components.push([name, provider as () => ComponentType])
  return name
})

const counts = Object.entries(packages).map(([name, count]) => {
  const before = components.length
  require(`../${name}`)
  return [name, components.length - before, count] as const
})

test.each(counts)('the package %s registers %i components', (_name, registered, expected) =>
  expect(registered).toBe(expected))

test.each(components)('%s opens and closes', async (_name, provider) => {
  const Root = provider()
  let page: ReactTestRenderer | undefined
  await act(async () => {
    page = create(<Root />)
  })
  expect(page?.toJSON()).toBeTruthy()
  await act(async () => page?.unmount())
})
