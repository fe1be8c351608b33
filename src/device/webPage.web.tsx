import {useEffect, useEffectEvent, useImperativeHandle, useLayoutEffect, useRef} from 'react'
import {isWebPage} from '../text/addresses'
import type * as Phone from './webPage'

const bridge = "window.ReactNativeWebView ??= {postMessage: text => parent.postMessage(text, '*')}"

/** Runs a script in a page of our own origin; a browser forbids it for others. */
function run(frame: HTMLIFrameElement | null, script: string): void {
  try {
    ;(frame?.contentWindow as {eval?: (script: string) => unknown} | null | undefined)?.eval?.(script)
  } catch {}
}

export const WebPage: typeof Phone.WebPage = ({ref, address, onMessage}) => {
  const frame = useRef<HTMLIFrameElement>(null)
  const heard = useEffectEvent(({source, data}: MessageEvent) => {
    if (source === frame.current?.contentWindow && typeof data === 'string') onMessage(data)
  })
  // The frame's first window stays when its empty page gives way to one of the same origin.
  useLayoutEffect(() => run(frame.current, bridge), [])
  useEffect(() => {
    const listener = (event: MessageEvent) => heard(event)
    window.addEventListener('message', listener)
    return () => window.removeEventListener('message', listener)
  }, [])
  useImperativeHandle(ref, () => ({run: script => run(frame.current, script)}), [])
  return (
    <iframe
      ref={frame}
      src={isWebPage(URL.parse(address, location.href)?.href ?? '') ? address : 'about:blank'}
      onLoad={() => run(frame.current, bridge)}
      style={{flex: 1, border: 0}}
    />
  )
}
