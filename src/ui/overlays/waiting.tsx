import {useEffect, useState} from 'react'
import {useOverlays} from './overlays'
import {WaitingBox} from './WaitingBox'

/** What takes less needs no sign, which would only flicker. */
const patience = 250

/** Says over the page that it waits. The page can be used meanwhile. */
export function useWaitingSign(waits: boolean, text = '正在加载中...'): void {
  const overlays = useOverlays()
  useEffect(() => {
    if (!waits) return
    let close = () => {}
    const timer = setTimeout(() => {
      close = overlays.open({side: 'centre', ground: 'none', draw: () => <WaitingBox text={text} />}).close
    }, patience)
    return () => {
      clearTimeout(timer)
      close()
    }
  }, [overlays, waits, text])
}

/** `await waitFor(task)`: the same sign for as long as any of these tasks runs. */
export function useWaiting(text?: string): <Result>(task: Promise<Result>) => Promise<Result> {
  const [running, setRunning] = useState(0)
  useWaitingSign(running > 0, text)
  return task => {
    setRunning(count => count + 1)
    return task.finally(() => setRunning(count => count - 1))
  }
}

/**
 * Covers the screen while something runs that must not be disturbed: `await cover(save())`. However the task ends,
 * the cover ends with it. A text says what is being done.
 */
export function useCover(): <Result>(task: Promise<Result>, text?: string) => Promise<Result> {
  const overlays = useOverlays()
  return (task, text) => {
    const {close} = overlays.open({side: 'centre', ground: 'clear', locked: true, draw: () => <WaitingBox text={text} />})
    return task.finally(close)
  }
}
