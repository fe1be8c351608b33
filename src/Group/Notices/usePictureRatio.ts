import {useEffect, useState} from 'react'
import {Image} from 'react-native'

/** How many times as wide as high a picture is; undefined until that is known, and for one that can't be loaded. */
export function usePictureRatio(url: string, known?: number): number | undefined {
  const [measured, setMeasured] = useState<number>()
  const isKnown = known !== undefined
  useEffect(() => {
    if (isKnown || !url) return
    let shown = true
    Image.getSize(
      url,
      (width, height) => shown && height > 0 && setMeasured(width / height),
      () => {},
    )
    return () => {
      shown = false
    }
  }, [url, isKnown])
  return known ?? measured
}
