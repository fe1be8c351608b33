import {useEffect, useEffectEvent} from 'react'
import {DeviceEventEmitter} from 'react-native'
import {on} from '../device/host'

/**
 * What a screen tells other host pages too, in one name space for the app. It goes over the platform's own emitter, where
 * scripts of the host hear it as well. Within a page there are `pageEvents`.
 */
export const AppEvents = {
  $on: on,
  $emit: (name: string, payload?: unknown): void => DeviceEventEmitter.emit(name, payload),
}

export function useAppEvent<Payload>(name: string, take: (payload: Payload) => void): void {
  const latest = useEffectEvent(take)
  useEffect(() => AppEvents.$on(name, (payload: Payload) => latest(payload)), [name])
}
