import {useState} from 'react'
import {FlatList, StyleSheet, View} from 'react-native'
import {colours} from '../../ui/colours'
import {MonthGrid, WeekNames} from '../../ui/MonthGrid'
import {phoneDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'

type Month = {from: Date; to: Date}

/** The months between two days, the newest first. Of the outer ones only a part is shown. */
function monthsBetween(first: Date, last: Date): Month[] {
  const months: Month[] = []
  for (let to = last; to >= first;) {
    const begin = new Date(to.getFullYear(), to.getMonth(), 1)
    months.push({from: begin < first ? first : begin, to})
    to = new Date(begin.getFullYear(), begin.getMonth(), 0)
  }
  return months
}

type Props = {first: Date; last: Date; onSelectionChange: (day: Date) => void}

/** A calendar to choose a day from. It opens at its end. */
export function DraggableCalendar({first, last, onSelectionChange}: Props) {
  const [chosen, setChosen] = useState<Date>()

  function choose(day: Date) {
    setChosen(day)
    onSelectionChange(day)
  }

  return (
    <View style={styles.calendar}>
      <View style={styles.names}>
        <WeekNames />
      </View>
      <FlatList
        inverted
        data={monthsBetween(first, last)}
        keyExtractor={({to}) => String(to.getTime())}
        initialNumToRender={3}
        extraData={chosen}
        showsVerticalScrollIndicator={false}
        renderItem={({item: {from, to}}) => (
          <View style={styles.month}>
            <Text style={styles.title}>{`${from.getFullYear()}年${from.getMonth() + 1}月`}</Text>
            <MonthGrid from={from} to={to} chosen={chosen} onDay={choose} />
          </View>
        )}
      />
    </View>
  )
}

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  calendar: {flex: 1, backgroundColor: colours.white},
  names: {
    paddingHorizontal: scaleSize(12),
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: colours.line,
  },
  month: {padding: scaleSize(12), borderBottomWidth: StyleSheet.hairlineWidth, borderBottomColor: colours.line},
  title: {marginBottom: scaleSize(4), textAlign: 'center', fontSize: scaleSize(16), fontWeight: 'bold', color: colours.title},
})
