import {StyleSheet, View} from 'react-native'
import {colours} from '../ui/colours'
import {Word} from '../ui/Press'
import {officeDesign} from '../ui/scale'
import {Text} from '../ui/Text'

type Props = {
  /** "YYYY-MM-DD", or what stands there until a day is chosen */
  days: readonly [from: string, to: string]
  /** which of them the user has chosen */
  chosen: readonly [from: boolean, to: boolean]
  pick: (at: 0 | 1) => void
}

const names = ['开始时间', '结束时间'] as const

/** From one day to another; a tap on either changes it. */
export function DayRange({days, chosen, pick}: Props) {
  const day = (at: 0 | 1) => (
    <Word
      place={styles.half}
      accessibilityLabel={names[at]}
      aria-valuetext={days[at]}
      style={[styles.day, chosen[at] && styles.chosen]}
      onPress={() => pick(at)}>
      {days[at]}
    </Word>
  )
  return (
    <View style={[styles.range, chosen.includes(true) && styles.chosenRange]}>
      {day(0)}
      <Text style={styles.to}>至</Text>
      {day(1)}
    </View>
  )
}

const {scaleSize} = officeDesign

const styles = StyleSheet.create({
  range: {
    width: scaleSize(646),
    height: scaleSize(72),
    flexDirection: 'row',
    alignItems: 'center',
    borderWidth: 1,
    borderColor: colours.frame,
    borderRadius: scaleSize(10),
  },
  chosenRange: {borderColor: colours.main, backgroundColor: colours.chosen},
  half: {flex: 1},
  day: {lineHeight: scaleSize(70), textAlign: 'center', fontSize: scaleSize(28), color: colours.content},
  chosen: {color: colours.main},
  to: {fontSize: scaleSize(26), color: colours.content},
})
