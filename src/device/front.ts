import {AppState} from 'react-native'

/** Tells whether the app is in front, each time that this changes. */
export function onFront(listener: (inFront: boolean) => void): () => void {
  const subscription = AppState.addEventListener('change', state => listener(state === 'active'))
  return () => subscription.remove()
}
