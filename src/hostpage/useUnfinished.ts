import {useEffect, useEffectEvent, useRef, useState} from 'react'
import {useBack} from './hooks'

/** What was written on screens whose user wasn't done with it, by `place`. */
const unfinished = new Map<string, unknown>()

/**
 * What the user writes on a screen. The phone's key is easily meant for the keyboard, and a lost login closes pages: then
 * it stands there again once he is back. It is dropped where he leaves by `back`, the screen's own control, or is `done`.
 * `place` names the writer, too, so that nobody else sees it. Where that is empty nobody is known, and nothing stays.
 */
export function useUnfinished<Written>(place: string, fresh: Written, isBegun = (_written: Written): boolean => true) {
  const [begun] = useState(place)
  const [written, setWritten] = useState(() => (unfinished.get(begun) as Written | undefined) ?? fresh)
  const isDone = useRef(false)
  const back = useBack(way => {
    isDone.current ||= way === 'control'
    return true
  })
  const gone = useEffectEvent(() => {
    if (isDone.current || !begun || !isBegun(written)) unfinished.delete(begun)
    else unfinished.set(begun, written)
  })
  useEffect(() => () => gone(), [])

  return {
    written,
    setWritten,
    back,
    /** It has been sent, maybe after the screen was left. */
    done(): void {
      isDone.current = true
      unfinished.delete(begun)
    },
  }
}
