import {useEffect, useEffectEvent, useRef, type ReactNode} from 'react'
import {StyleSheet, View, type StyleProp, type ViewStyle} from 'react-native'
import {colours} from '../../ui/colours'
import {useOverlays, type Overlay, type Side} from '../../ui/overlays/overlays'
import {sheet} from '../../ui/overlays/sheet'
import {Pressable} from '../../ui/Press'
import {phoneDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'

type Props = {
  /** open while it is set */
  showDrawer: boolean
  drawerContentView: ReactNode
  side?: Exclude<Side, 'centre'>
  styleDrawer?: StyleProp<ViewStyle>
  styleDrawerContent?: StyleProp<ViewStyle>
  /** a button under the content that closes */
  showCancelBtn?: boolean
  /** the user closes: clear `showDrawer` here */
  onCancel?: () => void
}

/** A drawer that follows a flag. It draws nothing where it stands, and shows the content that it opened with. */
export function CircleDrawer({showDrawer, side = 'bottom', onCancel, ...look}: Props) {
  const overlays = useOverlays()
  const drawer = useRef<Overlay>(undefined)

  const follow = useEffectEvent((shown: boolean) => {
    if (!shown) {
      drawer.current?.close()
      drawer.current = undefined
    } else if (!drawer.current) {
      const opened = overlays.open({
        side,
        draw: close => <Content {...look} cancel={close} />,
        onClosed: () => {
          // One that the flag closed is no longer ours, and the next may be open by now.
          if (drawer.current !== opened) return
          drawer.current = undefined
          onCancel?.()
        },
      })
      drawer.current = opened
    }
  })
  useEffect(() => follow(showDrawer), [showDrawer])
  useEffect(() => () => follow(false), [])
  return null
}

type ContentProps = Omit<Props, 'showDrawer' | 'side' | 'onCancel'> & {cancel: () => void}

function Content({drawerContentView, styleDrawer, styleDrawerContent, showCancelBtn = true, cancel}: ContentProps) {
  return (
    <View style={[styles.drawer, styleDrawer]}>
      <View style={styleDrawerContent}>{drawerContentView}</View>
      {showCancelBtn && (
        <Pressable touch="row" style={styles.cancel} onPress={cancel}>
          <Text style={styles.cancelText}>取消</Text>
        </Pressable>
      )}
    </View>
  )
}

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  drawer: {...sheet, paddingVertical: scaleSize(12)},
  cancel: {height: scaleSize(54), alignItems: 'center', justifyContent: 'center'},
  cancelText: {fontSize: scaleSize(16), color: colours.title},
})
