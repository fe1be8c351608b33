import {useState} from 'react'
import {Pressable, StyleSheet, View} from 'react-native'
import {dateOf, formatTime} from '../text/times'
import {colours} from './colours'
import {Text} from './Text'
import {Wheel} from './Wheel'

type Props = {
  title: string
  /** "YYYY-MM-DD" */
  day: string
  onCancel: () => void
  onPick: (day: string) => void
}

const range = (from: number, to: number): number[] => Array.from({length: to - from + 1}, (_, at) => from + at)
const yearsBack = 10

/** A day, chosen on three wheels. */
export function DateWheel({title, day, onCancel, onPick}: Props) {
  const [date, setDate] = useState(() => dateOf(day || Date.now()))
  const [thisYear] = useState(() => new Date().getFullYear())
  const [year, month, number] = [date.getFullYear(), date.getMonth(), date.getDate()]
  const years = range(Math.min(thisYear - yearsBack, year), thisYear + 1)
  const lastOf = (ofYear: number, ofMonth: number) => new Date(ofYear, ofMonth + 1, 0).getDate()
  const change = (toYear: number, toMonth: number, toDay: number) =>
    setDate(new Date(toYear, toMonth, Math.min(toDay, lastOf(toYear, toMonth))))

  return (
    <View style={styles.sheet}>
      <View style={styles.bar}>
        <Pressable accessibilityRole="button" hitSlop={12} onPress={onCancel}>
          <Text style={styles.cancel}>取消</Text>
        </Pressable>
        <Text style={styles.title}>{title}</Text>
        <Pressable accessibilityRole="button" hitSlop={12} onPress={() => onPick(formatTime(date, 'yyyy-mm-dd'))}>
          <Text style={styles.confirm}>确定</Text>
        </Pressable>
      </View>
      <View style={styles.wheels}>
        <Wheel
          label="年"
          values={years.map(one => `${one}年`)}
          index={years.indexOf(year)}
          onChange={at => change(years[at]!, month, number)}
        />
        <Wheel
          label="月"
          values={range(1, 12).map(one => `${one}月`)}
          index={month}
          onChange={at => change(year, at, number)}
        />
        <Wheel
          label="日"
          values={range(1, lastOf(year, month)).map(one => `${one}日`)}
          index={number - 1}
          onChange={at => change(year, month, at + 1)}
        />
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  sheet: {paddingBottom: 20, borderTopLeftRadius: 30, borderTopRightRadius: 30, backgroundColor: '#FFFFFF'},
  bar: {height: 56, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', paddingHorizontal: 24},
  title: {fontSize: 17, fontWeight: 'bold', color: colours.title},
  cancel: {fontSize: 15, color: colours.content},
  confirm: {fontSize: 15, color: colours.main},
  wheels: {flexDirection: 'row', paddingHorizontal: 12},
})
