import {FlashList} from '@shopify/flash-list'
import {useState} from 'react'
import {Image, Pressable, StyleSheet, View} from 'react-native'
import {colours} from '../ui/colours'
import {useDrawer} from '../ui/drawers'
import {icons} from '../ui/icons'
import {officeDesign} from '../ui/scale'
import {Text} from '../ui/Text'
import {takeOut} from './choice'
import {PersonLine} from './PeopleList'
import {useChosen, type Chosen, type Picker} from './picker'

type BarProps = {count: number; onPressCount: () => void; onConfirm: () => void; busy?: boolean}

/** How many are chosen, and the button that takes them. */
function Bar({count, onPressCount, onConfirm, busy}: BarProps) {
  return (
    <View style={styles.bar}>
      <Pressable accessibilityRole="button" hitSlop={8} style={styles.count} onPress={onPressCount}>
        <Text style={styles.countText}>{`已选择:${count}人`}</Text>
        <Image source={icons.up} style={styles.up} />
      </Pressable>
      <Pressable accessibilityRole="button" disabled={busy} style={[styles.confirm, busy && styles.busy]} onPress={onConfirm}>
        <Text style={styles.confirmText}>{`确定(${count})`}</Text>
      </Pressable>
    </View>
  )
}

/** The foot of a picker. A tap on the number shows who is chosen, to take some out again. */
export function ChosenBar({picker, confirm, busy}: {picker: Picker; confirm: () => void; busy: boolean}) {
  const chosen = useChosen(picker)
  const review = useDrawer<readonly Chosen[]>(answer => <ChosenDrawer chosen={chosen} answer={answer} />)
  const open = async () => picker.correct((await review()) ?? [])
  return <Bar count={chosen.length} onPressCount={open} onConfirm={confirm} busy={busy} />
}

/** Answers with those who are to go. */
function ChosenDrawer({chosen, answer}: {chosen: readonly Chosen[]; answer: (gone?: readonly Chosen[]) => void}) {
  const [gone, setGone] = useState<readonly Chosen[]>([])
  const left = takeOut(chosen, gone)
  return (
    <View style={styles.drawer}>
      <View style={styles.grip} />
      <Text style={styles.title}>{`已选${left.length}人`}</Text>
      <View style={{height: Math.min(left.length * rowHeight, mostHeight)}}>
        <FlashList
          data={left}
          keyExtractor={({keys}) => keys.join()}
          maintainVisibleContentPosition={{disabled: true}}
          renderItem={({item}) => (
            <Pressable
              accessibilityRole="button"
              accessibilityLabel={`删除${item.name}`}
              style={styles.row}
              onPress={() => setGone([...gone, item])}>
              {'record' in item && <PersonLine person={item} />}
              <Image source={icons.remove} style={styles.remove} />
            </Pressable>
          )}
        />
      </View>
      <Bar count={left.length} onPressCount={() => answer()} onConfirm={() => answer(gone)} />
    </View>
  )
}

const {scaleSize} = officeDesign
const rowHeight = scaleSize(120)
const mostHeight = scaleSize(860)

const styles = StyleSheet.create({
  bar: {
    height: scaleSize(120),
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: scaleSize(32),
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: colours.line,
    backgroundColor: '#FFFFFF',
  },
  count: {flexDirection: 'row', alignItems: 'center', gap: scaleSize(8)},
  countText: {fontSize: scaleSize(28), color: colours.main},
  up: {width: scaleSize(32), height: scaleSize(32)},
  confirm: {
    minWidth: scaleSize(200),
    height: scaleSize(76),
    paddingHorizontal: scaleSize(32),
    borderRadius: scaleSize(38),
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colours.main,
  },
  busy: {opacity: 0.5},
  confirmText: {fontSize: scaleSize(30), color: '#FFFFFF'},
  drawer: {borderTopLeftRadius: scaleSize(60), borderTopRightRadius: scaleSize(60), overflow: 'hidden', backgroundColor: '#FFFFFF'},
  grip: {
    width: scaleSize(72),
    height: scaleSize(8),
    marginTop: scaleSize(20),
    alignSelf: 'center',
    borderRadius: scaleSize(4),
    backgroundColor: colours.line,
  },
  title: {paddingVertical: scaleSize(24), paddingHorizontal: scaleSize(32), fontSize: scaleSize(32), fontWeight: 'bold', color: colours.title},
  row: {height: rowHeight, flexDirection: 'row', alignItems: 'center', gap: scaleSize(20), paddingHorizontal: scaleSize(32)},
  remove: {width: scaleSize(40), height: scaleSize(40)},
})
