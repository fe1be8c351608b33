import {useOverlays} from './overlays'
import {WaitingBox} from './WaitingBox'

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
