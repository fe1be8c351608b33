import {useEffect, useEffectEvent, useRef, useState} from 'react'
import {create} from 'zustand'
import {useBack} from './hooks'

type Place = string | symbol

/** What is being written, and what was on screens whose user wasn't done with it. */
const useWritten = create<Record<Place, object | undefined>>(() => ({}))
const drop = (place: Place): void => useWritten.setState({[place]: undefined})

/**
 * What the user writes on a screen. The host closes pages, as a lost login does: then it stands there again once he is
 * back. It is dropped where he goes back himself, or is `done`.
 * `place` names the writer, too, so that nobody else sees it. Where that is empty, as where nobody is known, nothing stays.
 */
export function useUnfinished<Written extends object>(place: string, fresh: Written) {
  const [begun] = useState<Place>(() => place || Symbol('nobody'))
  const written = (useWritten(all => all[begun]) as Written | undefined) ?? fresh
  const isDone = useRef(!place)
  /** what stood there when the screen went */
  const left = useRef<object>(undefined)
  const back = useBack(() => {
    isDone.current = true
    return true
  })
  const gone = useEffectEvent(() => {
    left.current = written
    if (isDone.current) drop(begun)
  })
  useEffect(() => () => gone(), [])

  return {
    written,
    /** What ends later, such as an upload, changes it also after the screen was left. */
    change: (changes: Partial<Written> | ((now: Written) => Partial<Written>)): void =>
      useWritten.setState(all => {
        const now = (all[begun] as Written | undefined) ?? fresh
        return {[begun]: {...now, ...(typeof changes === 'function' ? changes(now) : changes)}}
      }),
    back,
    /** It has been sent, maybe after the screen was left. What was changed since then stays. */
    done(): void {
      isDone.current = true
      if (left.current === useWritten.getState()[begun]) drop(begun)
    },
    /** It didn't arrive. Whoever went back meanwhile took it for sent, and hadn't given it up. */
    failed(): void {
      if (isDone.current) useWritten.setState(all => (all[begun] ? all : {[begun]: left.current}))
    },
  }
}
