import {useEffect, useEffectEvent} from 'react'
import {EventBus} from './EventBus'

/** What screens tell the screens below them, by events that bear the route's name. One name space for the app. */
export const AppEvents = new EventBus()

export function useAppEvent<Payload>(name: string, take: (payload: Payload) => void): void {
  const latest = useEffectEvent(take)
  useEffect(() => AppEvents.$on(name, (payload: Payload) => latest(payload)), [name])
}
