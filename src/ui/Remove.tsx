import {Image, StyleSheet, type StyleProp, type ViewStyle} from 'react-native'
import {icons} from './icons'
import {Pressable} from './Press'
import {phoneDesign} from './scale'

type Props = {
  name: string
  /** where it stands on a picture; without it, it ends a row */
  corner?: StyleProp<ViewStyle>
  onPress: () => void
}

/** A cross that takes something away. */
export const Remove = ({name, corner, onPress}: Props) => (
  <Pressable repeats accessibilityLabel={`删除${name}`} hitSlop={corner ? 10 : 12} style={corner} onPress={onPress}>
    <Image source={corner ? icons.removeBadge : icons.remove} style={corner ? styles.badge : styles.cross} />
  </Pressable>
)

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  badge: {width: scaleSize(18), height: scaleSize(18)},
  cross: {width: scaleSize(20), height: scaleSize(20)},
})
