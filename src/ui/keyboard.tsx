import {useRef, useState, type ComponentRef} from 'react'
import {View, type ViewProps} from 'react-native'
import {create} from 'zustand'
import {onKeyboard} from '../device/host'

/** Where the keyboard begins in the window; nothing while it is hidden. */
const useKeyboard = create<{top?: number}>(() => ({}))
let follows = false

/** Begins to follow the keyboard, for views that come when it is already there. */
export function followKeyboard(): void {
  if (follows) return
  follows = true
  onKeyboard(({height, top}) => useKeyboard.setState({top: height > 0 ? top : undefined}))
}

/**
 * How much of a view the keyboard covers. Nothing where the phone makes the window smaller for its keyboard.
 * `frame` goes to the view.
 */
export function useKeyboardCover() {
  const view = useRef<ComponentRef<typeof View>>(null)
  const [bottom, setBottom] = useState(0)
  const {top} = useKeyboard()
  const measure = () => view.current?.measureInWindow((_x, y, _width, height) => setBottom(y + height))
  return {frame: {ref: view, onLayout: measure}, covered: top === undefined ? 0 : Math.max(0, bottom - top)}
}

/** A view whose content stays above the keyboard. */
export function AboveKeyboard({style, ...view}: ViewProps) {
  const {frame, covered} = useKeyboardCover()
  return <View {...view} {...frame} style={[style, {paddingBottom: covered}]} />
}
