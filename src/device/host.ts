import {BackHandler, DeviceEventEmitter, DeviceInfo, Keyboard, NativeModules, PixelRatio, StatusBar} from 'react-native'

type Modules = Record<string, Record<string, (...args: unknown[]) => unknown> | undefined>

const run = (module: string, method: string, args: unknown[]): unknown => (NativeModules as Modules)[module]?.[method]?.(...args)

/** A method of one of the host's bridge modules. The host answers by events, never by a value. */
export const call = (module: string, method: string, ...args: unknown[]): void => void run(module, method, args)

/** For the few methods that also tell when they are done, or that they have failed. */
export async function callUntilDone(module: string, method: string, ...args: unknown[]): Promise<void> {
  await run(module, method, args)
}

/** Event names are one name space over all of the host's modules. */
export function on<Payload>(event: string, listener: (payload: Payload) => void): () => void {
  const subscription = DeviceEventEmitter.addListener(event, payload => listener(payload as Payload))
  return () => subscription.remove()
}

/** The newest listener is asked first, until one says that it has dealt with the key. */
export function onBackKey(listener: () => boolean): () => void {
  // The phone keeps an equal function once, and React Compiler makes one of all that use nothing of their component.
  const subscription = BackHandler.addEventListener('hardwareBackPress', () => listener())
  return () => subscription.remove()
}

/** `top` is where the keyboard begins, as views are measured in the window; hidden, the height is 0. */
type KeyboardFrame = {height: number; top: number}

// Unless the app draws under the phone's bars, views are measured from below the status bar. The keyboard never is.
const measuredFrom = (): number => (DeviceInfo.getConstants().isEdgeToEdge ? 0 : statusBarHeight())

export function onKeyboard(listener: (frame: KeyboardFrame) => void): () => void {
  const subscriptions = [
    Keyboard.addListener('keyboardDidShow', ({endCoordinates: {height, screenY}}) =>
      listener({height, top: screenY - measuredFrom()}),
    ),
    Keyboard.addListener('keyboardDidHide', ({endCoordinates}) => listener({height: 0, top: endCoordinates?.screenY ?? 0})),
  ]
  return () => subscriptions.forEach(subscription => subscription.remove())
}

export const statusBarHeight = (): number => StatusBar.currentHeight ?? 0

/** The user's font size setting as a factor. */
export const fontScale = (): number => PixelRatio.getFontScale()

/** The browser has no native side that could run an animation. */
export const nativeDriver: boolean = true
