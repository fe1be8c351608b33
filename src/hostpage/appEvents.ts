import {useEffect, useEffectEvent} from 'react'
import {EventBus} from './EventBus'

/** What a screen tells other host pages too, in one name space for the app. Within a page there are `pageEvents`. */
export const AppEvents = new EventBus()

export function useAppEvent<Payload>(name: string, take: (payload: Payload) => void): void {
  const latest = useEffectEvent(take)
  useEffect(() => AppEvents.$on(name, (payload: Payload) => latest(payload)), [name])
}
