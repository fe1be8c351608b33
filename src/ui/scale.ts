import {Dimensions} from 'react-native'
import {textScale} from './Text'

/** Sizes of a design that is `width` x `height`, in the window's units. Taken once: a page doesn't follow later changes. */
function makeScale(width: number, height: number) {
  const window = Dimensions.get('window')
  const across = window.width / width
  const down = window.height / height
  return {
    screenW: window.width,
    screenH: window.height,
    scaleSize: (size: number): number => size * across,
    scaleHeight: (size: number): number => size * down,
    /** A text's size. Where the phone's font size setting enlarges texts, this one takes that back. */
    setSpText: (size: number, noFontScale = false): number => (size * Math.min(across, down)) / (noFontScale ? 1 : textScale()),
  }
}

/** The design of the work circle, the chats and the group screens. */
export const phoneDesign = makeScale(375, 667)

/** The design of the approvals and reports. Only its width counts. */
export const officeDesign = makeScale(750, 1334)
