import {useRef, useState, type ComponentRef, type ReactNode} from 'react'
import {StyleSheet, View} from 'react-native'
import {statusBarHeight} from '../../device/host'
import {phoneDesign} from '../scale'
import {useOverlays, type Close} from './overlays'

type Box = {x: number; y: number; width: number; height: number}
const gap = 8
const between = (least: number, value: number, most: number) => Math.max(least, Math.min(value, most))

/** Opens something at a view: below it, or above where there is no room, and never over the screen's edges. */
export function usePopover() {
  const overlays = useOverlays()
  return (anchor: ComponentRef<typeof View> | null, draw: (close: Close) => ReactNode) =>
    anchor?.measureInWindow((x, y, width, height) =>
      overlays.open({
        side: 'centre',
        ground: 'clear',
        fills: true,
        draw: close => <Beside box={{x, y, width, height}}>{draw(close)}</Beside>,
      }),
    )
}

function Beside({box, children}: {box: Box; children: ReactNode}) {
  const page = useRef<ComponentRef<typeof View>>(null)
  const [room, setRoom] = useState<Box>()
  const [size, setSize] = useState<{width: number; height: number}>()
  let place
  if (room && size) {
    const below = box.y - room.y + box.height + gap
    const above = box.y - room.y - size.height - gap
    place = {
      left: between(gap, box.x - room.x + (box.width - size.width) / 2, room.width - size.width - gap),
      top: below + size.height + gap <= room.height ? below : Math.max(statusBarHeight() + gap, above),
    }
  }
  return (
    <View
      ref={page}
      style={styles.page}
      onLayout={() => page.current?.measureInWindow((x, y, width, height) => setRoom({x, y, width, height}))}>
      <View
        testID="popover"
        style={[styles.box, place ?? styles.hidden]}
        onLayout={({nativeEvent}) => setSize(nativeEvent.layout)}>
        {children}
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  page: {flex: 1, width: phoneDesign.screenW, pointerEvents: 'box-none'},
  box: {position: 'absolute'},
  hidden: {opacity: 0},
})
