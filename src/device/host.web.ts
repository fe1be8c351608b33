import type {NavigationContainerRef, ParamListBase} from '@react-navigation/native'
import {DeviceEventEmitter} from 'react-native'
import type * as Phone from './host'

export type Navigator = NavigationContainerRef<ParamListBase>

/** What the trial phone puts into a package's frame before the package loads. */
export type TrialHost = {
  call(module: string, method: string, args: unknown[]): void | Promise<void>
  /** The phone hands every event of the host to `listener`, its payload as JSON text. */
  listen(listener: (event: string, payload: string | undefined) => void): void
  /** Tells the phone that somebody now hears `event`, or that nobody does any more. */
  heard(event: string, listeners: number): void
  /** The names that the package registered, and how to open one of them inside an element. */
  offers(names: string[], open: (name: string, element: Element, launch: object) => () => void): void
  /** The page inside an element shows its screens from now on, and can be told to open others. */
  navigates(element: Element, navigator: Navigator): void
  statusBarHeight: number
  fontScale: number
}

export const trialHost = (globalThis as {trialHost?: TrialHost}).trialHost

const backListeners = new Set<() => boolean>()
const listeners = new Map<string, number>()

trialHost?.listen((event, payload) => {
  if (event === 'hardwareBackPress') [...backListeners].reverse().some(listener => listener())
  else DeviceEventEmitter.emit(event, payload === undefined ? undefined : JSON.parse(payload))
})

export const call: typeof Phone.call = (module, method, ...args) => void trialHost?.call(module, method, args)
export const callUntilDone: typeof Phone.callUntilDone = async (...[module, method, ...args]) =>
  trialHost?.call(module, method, args)

export const on: typeof Phone.on = (event, listener) => {
  const count = (by: number) => {
    const number = (listeners.get(event) ?? 0) + by
    listeners.set(event, number)
    trialHost?.heard(event, number)
  }
  const subscription = DeviceEventEmitter.addListener(event, listener)
  count(1)
  return () => {
    subscription.remove()
    count(-1)
  }
}

export const onBackKey: typeof Phone.onBackKey = listener => {
  const own = () => listener()
  backListeners.add(own)
  return () => void backListeners.delete(own)
}

export const onKeyboard: typeof Phone.onKeyboard = listener => on('trialKeyboard', listener)
export const statusBarHeight: typeof Phone.statusBarHeight = () => trialHost?.statusBarHeight ?? 0
export const fontScale: typeof Phone.fontScale = () => trialHost?.fontScale ?? 1
export const nativeDriver: typeof Phone.nativeDriver = false
