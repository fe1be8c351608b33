import type {ReactNode} from 'react'
import {StyleSheet} from 'react-native'
import {colours} from '../../ui/colours'
import {Pressable} from '../../ui/Press'
import {phoneDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {useRoom} from '../room'

type Props = {
  children: ReactNode
  /** stands on a band of its own */
  band?: boolean
  /** ends the line; a tap anywhere on it counts */
  link?: string
  onPress?: () => void
}

/** A line in the middle of a talk that nobody has said. */
export function Tip({children, band, link, onPress}: Props) {
  const {look} = useRoom()
  return (
    <Pressable accessibilityLabel={link} style={styles.line} onPress={onPress}>
      <Text style={[styles.text, band && styles.band]}>
        {children}
        {link && <Text style={{color: look.accent}}>{` ${link}`}</Text>}
      </Text>
    </Pressable>
  )
}

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  line: {alignItems: 'center', paddingHorizontal: scaleSize(24), paddingVertical: scaleSize(8)},
  text: {textAlign: 'center', fontSize: scaleSize(13), lineHeight: scaleSize(20), color: colours.content},
  band: {
    paddingHorizontal: scaleSize(12),
    paddingVertical: scaleSize(4),
    borderRadius: scaleSize(14),
    overflow: 'hidden',
    backgroundColor: colours.line,
  },
})
