import type {ReactNode} from 'react'
import {Pressable, StyleSheet, View} from 'react-native'
import {colours} from '../../ui/colours'
import {officeDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'

type Props<Code> = {
  title: string
  options: {name: string; code: Code}[]
  chosen: Code
  onChoose: (code: Code) => void
  /** narrower cells, four to a row */
  narrow?: boolean
  /** stands at the right of the title */
  tool?: ReactNode
}

/** A section of a drawer in which one cell is marked. */
export function Choices<Code>({title, options, chosen, onChoose, narrow, tool}: Props<Code>) {
  return (
    <View style={styles.section}>
      <View style={styles.head}>
        <Text style={styles.title}>{title}</Text>
        {tool}
      </View>
      <View style={[styles.cells, narrow && styles.narrowCells]}>
        {options.map(({name, code}) => {
          const selected = code === chosen
          return (
            <Pressable
              key={name}
              accessibilityRole="radio"
              accessibilityState={{selected}}
              style={[styles.cell, narrow && styles.narrow, selected && styles.chosen]}
              onPress={() => onChoose(code)}>
              <Text style={[styles.name, selected && styles.chosenName]} numberOfLines={1}>{name}</Text>
            </Pressable>
          )
        })}
      </View>
    </View>
  )
}

const {scaleSize} = officeDesign

const styles = StyleSheet.create({
  section: {paddingTop: scaleSize(32)},
  head: {flexDirection: 'row', justifyContent: 'space-between', alignItems: 'center', marginBottom: scaleSize(20)},
  title: {fontSize: scaleSize(28), fontWeight: 'bold', color: colours.title},
  cells: {flexDirection: 'row', flexWrap: 'wrap', gap: scaleSize(15)},
  narrowCells: {gap: scaleSize(14)},
  cell: {
    width: scaleSize(205),
    height: scaleSize(72),
    paddingHorizontal: scaleSize(8),
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderColor: '#EEEEEE',
    borderRadius: scaleSize(10),
    backgroundColor: '#FFFFFF',
  },
  narrow: {width: scaleSize(150)},
  chosen: {borderColor: colours.main, backgroundColor: '#DFE8FC'},
  name: {fontSize: scaleSize(26), color: '#959BA6'},
  chosenName: {color: colours.main},
})
