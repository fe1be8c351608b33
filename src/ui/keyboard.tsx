import {useEffect, useRef, useState, type ComponentRef} from 'react'
import {View, type ViewProps} from 'react-native'
import {onKeyboard} from '../device/host'

/**
 * How much of a view the keyboard covers. Nothing where the phone makes the window smaller for its keyboard.
 * `frame` goes to the view.
 */
export function useKeyboardCover() {
  const view = useRef<ComponentRef<typeof View>>(null)
  const [bottom, setBottom] = useState(0)
  const [top, setTop] = useState<number>()
  useEffect(() => onKeyboard(keyboard => setTop(keyboard.height > 0 ? keyboard.top : undefined)), [])
  const measure = () => view.current?.measureInWindow((_x, y, _width, height) => setBottom(y + height))
  return {frame: {ref: view, onLayout: measure}, covered: top === undefined ? 0 : Math.max(0, bottom - top)}
}

/** A view whose content stays above the keyboard. */
export function AboveKeyboard({style, ...view}: ViewProps) {
  const {frame, covered} = useKeyboardCover()
  return <View {...view} {...frame} style={[style, {paddingBottom: covered}]} />
}
