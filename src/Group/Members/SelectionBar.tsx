import type {ReactNode} from 'react'
import {Image, StyleSheet, View} from 'react-native'
import {colours} from '../../ui/colours'
import {Pressable} from '../../ui/Press'
import {phoneDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {GroupImages} from '../assets/images'

type Props = {
  /** how many are chosen */
  text: string
  /** shows them; left out where there is nobody to show */
  show?: () => void
  before?: ReactNode
  after?: ReactNode
}

/** The foot of a list out of which people are chosen. */
export const SelectionBar = ({text, show, before, after}: Props) => (
  <View style={styles.bar}>
    {before}
    <Pressable hitSlop={12} style={styles.count} onPress={show}>
      <Text style={[styles.text, show && styles.some]}>{text}</Text>
      {show && <Image source={GroupImages.Group.up} style={styles.up} />}
    </Pressable>
    {after}
  </View>
)

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  bar: {
    minHeight: scaleSize(50),
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: scaleSize(12),
    paddingHorizontal: scaleSize(16),
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: colours.line,
    backgroundColor: colours.white,
  },
  count: {flexShrink: 1, flexDirection: 'row', alignItems: 'center', gap: scaleSize(4)},
  text: {flexShrink: 1, fontSize: scaleSize(14), color: colours.content},
  some: {color: colours.main},
  up: {width: scaleSize(13), height: scaleSize(13)},
})
