import {useState, type ReactNode} from 'react'
import {ActivityIndicator, Image, StyleSheet, View} from 'react-native'
import {colours} from '../ui/colours'
import {icons} from '../ui/icons'
import {List} from '../ui/lists/List'
import {useDrawer} from '../ui/overlays/drawers'
import {sheet} from '../ui/overlays/sheet'
import {Pressable} from '../ui/Press'
import {officeDesign} from '../ui/scale'
import {Text} from '../ui/Text'
import {takeOut} from './choice'
import {PersonLine, rowHeight} from './PeopleList'
import {isDepartment, isPerson, useChosen, type Chosen, type Picker} from './picker'

type BarProps = {count: number; onPressCount: () => void; onConfirm: () => void; busy?: boolean}

/** How many are chosen, and the button that takes them. */
function Bar({count, onPressCount, onConfirm, busy}: BarProps) {
  return (
    <View style={styles.bar}>
      <Pressable hitSlop={8} style={styles.count} onPress={onPressCount}>
        <Text style={styles.countText}>{`已选择:${count}人`}</Text>
        <Image source={icons.up} style={styles.up} />
      </Pressable>
      <Pressable disabled={busy} style={[styles.confirm, busy && styles.busy]} onPress={onConfirm}>
        {busy && <ActivityIndicator size="small" color={colours.white} />}
        <Text style={styles.confirmText}>{`确定(${count})`}</Text>
      </Pressable>
    </View>
  )
}

/** The foot of a picker. A tap on the number shows who is chosen, to take some out again. */
export function ChosenBar({picker, confirm, busy}: {picker: Picker; confirm: () => void; busy: boolean}) {
  const chosen = useChosen(picker)
  const review = useReview(picker)
  return <Bar count={chosen.length} onPressCount={review} onConfirm={confirm} busy={busy} />
}

/** Shows who is chosen, and takes out those whom the user strikes off there; with `atOnce` one, without a further word. */
export function useReview(picker: Picker, {atOnce = false} = {}): () => Promise<void> {
  const chosen = useChosen(picker)
  const review = useDrawer<readonly Chosen[]>(answer => <ChosenDrawer chosen={chosen} atOnce={atOnce} answer={answer} />)
  return async () => picker.correct((await review()) ?? [])
}

type DrawerProps = {chosen: readonly Chosen[]; atOnce: boolean; answer: (gone?: readonly Chosen[]) => void}

/** Answers with those who are to go. */
function ChosenDrawer({chosen, atOnce, answer}: DrawerProps) {
  const [gone, setGone] = useState<readonly Chosen[]>([])
  const left = takeOut(chosen, gone)
  const departments = left.filter(isDepartment)
  const people = left.filter(isPerson)
  const section = (title: string, rows: readonly Chosen[]) => (rows.length > 0 ? [title, ...rows] : [])
  const rows = atOnce || departments.length > 0 ? [...section('部门', departments), ...section('人员', people)] : people
  const strike = (one: Chosen) => (atOnce ? answer([one]) : setGone([...gone, one]))

  return (
    <ChosenFrame title={atOnce ? '已选人员' : `已选${left.length}人`}>
      <View style={{height: Math.min(rows.length * rowHeight, mostHeight)}}>
        <List
          rows={rows}
          keyOf={row => (typeof row === 'string' ? row : row.keys.join())}
          draw={row =>
            typeof row === 'string' ? (
              <Text style={styles.section}>{row}</Text>
            ) : (
              <ChosenRow chosen={row} onPress={() => strike(row)} />
            )
          }
        />
      </View>
      {!atOnce && <Bar count={left.length} onPressCount={() => answer()} onConfirm={() => answer(gone)} />}
    </ChosenFrame>
  )
}

/** The drawer in which those who are chosen stand. */
export const ChosenFrame = ({title, children}: {title: string; children: ReactNode}) => (
  <View style={sheet}>
    <View style={styles.grip} />
    <Text style={styles.title}>{title}</Text>
    {children}
  </View>
)

const ChosenRow = ({chosen, onPress}: {chosen: Chosen; onPress: () => void}) => (
  <Pressable repeats accessibilityLabel={`删除${chosen.name}`} style={styles.row} onPress={onPress}>
    {isPerson(chosen) ? (
      <PersonLine person={chosen} />
    ) : (
      <>
        <Image source={icons.department} style={styles.department} />
        <Text style={styles.name} numberOfLines={1}>{`${chosen.name}(${chosen.total})`}</Text>
      </>
    )}
    <Image source={icons.remove} style={styles.remove} />
  </Pressable>
)

const {scaleSize} = officeDesign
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
    backgroundColor: colours.white,
  },
  count: {flexDirection: 'row', alignItems: 'center', gap: scaleSize(8)},
  countText: {fontSize: scaleSize(28), color: colours.main},
  up: {width: scaleSize(32), height: scaleSize(32)},
  confirm: {
    minWidth: scaleSize(200),
    height: scaleSize(76),
    flexDirection: 'row',
    gap: scaleSize(12),
    paddingHorizontal: scaleSize(32),
    borderRadius: scaleSize(38),
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colours.main,
  },
  busy: {opacity: 0.4},
  confirmText: {fontSize: scaleSize(30), color: colours.white},
  grip: {
    width: scaleSize(72),
    height: scaleSize(8),
    marginTop: scaleSize(20),
    alignSelf: 'center',
    borderRadius: scaleSize(4),
    backgroundColor: colours.line,
  },
  title: {
    paddingVertical: scaleSize(24),
    paddingHorizontal: scaleSize(32),
    fontSize: scaleSize(32),
    fontWeight: 'bold',
    color: colours.title,
  },
  row: {height: rowHeight, flexDirection: 'row', alignItems: 'center', gap: scaleSize(20), paddingHorizontal: scaleSize(32)},
  department: {width: scaleSize(72), height: scaleSize(72)},
  name: {flex: 1, fontSize: scaleSize(30), color: colours.title},
  section: {
    paddingHorizontal: scaleSize(32),
    paddingVertical: scaleSize(12),
    backgroundColor: colours.screen,
    fontSize: scaleSize(26),
    color: colours.content,
  },
  remove: {width: scaleSize(40), height: scaleSize(40)},
})
