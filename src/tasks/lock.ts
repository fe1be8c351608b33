import {create} from 'zustand'

/** Lets one task run at a time under each key, whichever screen asks for it. */
export function createLock() {
  const useRunning = create<Record<string, boolean>>(() => ({}))
  return {
    useIsRunning: (key: string): boolean => useRunning(running => running[key] ?? false),

    /** Nothing comes back where another task runs under the key. */
    async run<Result>(key: string, task: () => Promise<Result>): Promise<Result | undefined> {
      if (useRunning.getState()[key]) return undefined
      useRunning.setState({[key]: true})
      try {
        return await task()
      } finally {
        useRunning.setState({[key]: false})
      }
    },
  }
}
