import {Animated, StyleSheet} from 'react-native'
import {colours, faded} from './colours'
import {Pressable} from './Press'
import {phoneDesign} from './scale'
import {useGlide} from './useGlide'

type Props = {label: string; value: boolean; onValueChange: () => void}

/** A switch that moves when its value changes. A tap only asks for that. */
export function TouchSwitch({label, value, onValueChange}: Props) {
  const place = useGlide(value ? way : 0, 250)
  return (
    <Pressable
      accessibilityRole="switch"
      accessibilityLabel={label}
      aria-checked={value}
      hitSlop={10}
      style={[styles.track, value && styles.on]}
      onPress={onValueChange}>
      <Animated.View style={[styles.thumb, {transform: [{translateX: place}]}]} />
    </Pressable>
  )
}

const {scaleSize} = phoneDesign
const height = scaleSize(28)
const width = scaleSize(48)
const edge = scaleSize(2)
const way = width - height

const styles = StyleSheet.create({
  track: {width, height, padding: edge, borderRadius: height / 2, backgroundColor: colours.border},
  on: {backgroundColor: colours.main},
  thumb: {
    width: height - 2 * edge,
    height: height - 2 * edge,
    borderRadius: height / 2,
    backgroundColor: colours.white,
    boxShadow: `0 1px 3px ${faded(colours.black, 0.2)}`,
  },
})
