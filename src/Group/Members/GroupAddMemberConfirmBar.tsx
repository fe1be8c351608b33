import type {ReactNode} from 'react'
import {Image, StyleSheet, View} from 'react-native'
import {useReview} from '../../people/ChosenBar'
import {isPerson, useChosen, type Picker} from '../../people/picker'
import {colours} from '../../ui/colours'
import {Pressable} from '../../ui/Press'
import {phoneDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {GroupImages} from '../assets/images'

type Props = {
  picker: Picker
  /** what stands left of the number */
  children?: ReactNode
  /** without it the button stands elsewhere */
  confirm?: () => void
}

/** How many people and departments are chosen. A tap shows them, to take one out again. */
export function GroupAddMemberConfirmBar({picker, children, confirm}: Props) {
  const chosen = useChosen(picker)
  const review = useReview(picker, {atOnce: true})
  const people = chosen.filter(isPerson).length
  const some = chosen.length > 0
  return (
    <View style={styles.bar}>
      {children}
      <Pressable disabled={!some} hitSlop={8} style={styles.count} onPress={() => void review()}>
        <Text style={[styles.text, some && styles.some]}>{`已选择:${people}人,${chosen.length - people}部门(含子部门)`}</Text>
        {some && <Image source={GroupImages.Group.up} style={styles.up} />}
      </Pressable>
      {confirm && (
        <Pressable style={[styles.confirm, some && styles.ready]} onPress={confirm}>
          <Text style={styles.confirmText}>{`确定(${chosen.length})`}</Text>
        </Pressable>
      )}
    </View>
  )
}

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
  text: {flexShrink: 1, fontSize: scaleSize(14), color: colours.quiet},
  some: {color: colours.main},
  up: {width: scaleSize(13), height: scaleSize(13)},
  confirm: {
    height: scaleSize(34),
    paddingHorizontal: scaleSize(16),
    borderRadius: scaleSize(17),
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colours.quiet,
  },
  ready: {backgroundColor: colours.main},
  confirmText: {fontSize: scaleSize(14), color: colours.white},
})
