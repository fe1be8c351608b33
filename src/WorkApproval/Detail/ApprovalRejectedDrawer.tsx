import {useState, type ComponentProps} from 'react'
import {Image, ScrollView, StyleSheet, View} from 'react-native'
import {Sheet} from '../../office/Sheet'
import {Blank} from '../../ui/Blank'
import {colours} from '../../ui/colours'
import {icons} from '../../ui/icons'
import {Pressable} from '../../ui/Press'
import {officeDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import type {Target} from './engine'

type Props = {
  targets: readonly Target[]
  /** in place of the targets as long as there are none */
  blank: ComponentProps<typeof Blank>
  chosen?: Target
  answer: (target?: Target) => void
}

/** To which step an approval goes back. */
export function ApprovalRejectedDrawer({targets, blank, chosen, answer}: Props) {
  const [selected, select] = useState(chosen)
  return (
    <Sheet title="驳回到" onClose={() => answer()} confirm={{disabled: !selected, onPress: () => answer(selected)}}>
      <Text style={styles.tip}>请选择驳回节点</Text>
      {targets.length === 0 && <Blank small {...blank} />}
      <ScrollView keyboardShouldPersistTaps="handled">
        {targets.map(target => {
          const isSelected = target.id === selected?.id
          return (
            <Pressable
              key={target.id}
              accessibilityRole="radio"
              accessibilityState={{checked: isSelected}}
              style={styles.row}
              onPress={() => select(target)}>
              <View style={styles.texts}>
                <Text style={styles.name}>{`${target.name}(${target.people.length})`}</Text>
                <Text style={styles.people} numberOfLines={2}>
                  {target.people.join('、')}
                </Text>
              </View>
              <Image source={isSelected ? icons.tickOn : icons.tickOff} style={styles.mark} />
            </Pressable>
          )
        })}
      </ScrollView>
      <Text style={styles.selected} numberOfLines={1}>{`已选择:${selected?.name ?? ''}`}</Text>
    </Sheet>
  )
}

const {scaleSize} = officeDesign

const styles = StyleSheet.create({
  tip: {paddingVertical: scaleSize(20), fontSize: scaleSize(26), color: colours.content},
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: scaleSize(24),
    paddingVertical: scaleSize(20),
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: colours.line,
  },
  texts: {flex: 1, gap: scaleSize(8)},
  name: {fontSize: scaleSize(30), color: colours.title},
  people: {fontSize: scaleSize(26), color: colours.content},
  mark: {width: scaleSize(40), height: scaleSize(40)},
  selected: {paddingTop: scaleSize(20), fontSize: scaleSize(28), color: colours.main},
})
