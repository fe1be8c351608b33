import type {ReactNode} from 'react'
import {StyleSheet} from 'react-native'
import {useReview} from '../../people/ChosenBar'
import {isPerson, useChosen, type Picker} from '../../people/picker'
import {colours} from '../../ui/colours'
import {Pressable} from '../../ui/Press'
import {phoneDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {SelectionBar} from './SelectionBar'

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
    <SelectionBar
      text={`已选择:${people}人,${chosen.length - people}部门(含子部门)`}
      show={some ? () => void review() : undefined}
      before={children}
      after={
        confirm && (
          <Pressable style={[styles.confirm, some && styles.ready]} onPress={confirm}>
            <Text style={styles.confirmText}>{`确定(${chosen.length})`}</Text>
          </Pressable>
        )
      }
    />
  )
}

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  confirm: {
    minHeight: scaleSize(34),
    paddingHorizontal: scaleSize(16),
    borderRadius: scaleSize(17),
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colours.quiet,
  },
  ready: {backgroundColor: colours.main},
  confirmText: {fontSize: scaleSize(14), color: colours.white},
})
