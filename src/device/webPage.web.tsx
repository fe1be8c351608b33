import {useEffect, useEffectEvent, useRef} from 'react'
import type * as Phone from './webPage'

export const WebPage: typeof Phone.WebPage = ({address, onMessage}) => {
  const frame = useRef<HTMLIFrameElement>(null)
  const heard = useEffectEvent(onMessage)
  useEffect(() => {
    const listener = ({source, data}: MessageEvent) => {
      if (source === frame.current?.contentWindow && typeof data === 'string') heard(data)
    }
    window.addEventListener('message', listener)
    return () => window.removeEventListener('message', listener)
  }, [])
  return <iframe ref={frame} src={address} style={{flex: 1, border: 0}} />
}
