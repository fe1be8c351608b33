import {useState} from 'react'
import {Image, StyleSheet, View} from 'react-native'
import {colours} from '../ui/colours'
import {icons} from '../ui/icons'
import {Pressable} from '../ui/Press'
import {officeDesign} from '../ui/scale'
import {Text} from '../ui/Text'

type Props<Code> = {
  title: string
  options: readonly {name: string; code: Code}[]
  /** a list where several can be chosen */
  chosen: Code | readonly Code[]
  onChoose: (code: Code) => void
  /** narrower cells, four to a row */
  narrow?: boolean
  /** what doesn't fit into three rows can be folded away, and is so at first */
  folded?: boolean
}

const foldedTo = 9

/** A section of a drawer in which cells are marked. */
export function Choices<Code>({title, options, chosen, onChoose, narrow, folded}: Props<Code>) {
  const [isFolded, setFolded] = useState(folded)
  const several = Array.isArray(chosen)
  return (
    <View style={styles.section}>
      <View style={styles.head}>
        <Text style={styles.title}>{title}</Text>
        {folded !== undefined && options.length > foldedTo && (
          <Pressable
            accessibilityLabel={`${isFolded ? '展开' : '收起'}${title}`}
            hitSlop={12}
            onPress={() => setFolded(!isFolded)}>
            <Image source={isFolded ? icons.unfold : icons.fold} style={styles.fold} />
          </Pressable>
        )}
      </View>
      <View style={[styles.cells, narrow && styles.narrowCells]}>
        {options.slice(0, isFolded ? foldedTo : undefined).map(({name, code}) => {
          const checked = several ? chosen.includes(code) : code === chosen
          return (
            <Pressable
              key={String(code)}
              accessibilityRole={several ? 'checkbox' : 'radio'}
              accessibilityState={{checked}}
              style={[styles.cell, narrow && styles.narrow, name.length > 6 && styles.long, checked && styles.chosen]}
              onPress={() => onChoose(code)}>
              <Text style={[styles.name, checked && styles.chosenName]} numberOfLines={1}>
                {name}
              </Text>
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
  fold: {width: scaleSize(40), height: scaleSize(40)},
  cells: {flexDirection: 'row', flexWrap: 'wrap', gap: scaleSize(15)},
  narrowCells: {gap: scaleSize(14)},
  cell: {
    width: scaleSize(205),
    height: scaleSize(72),
    paddingHorizontal: scaleSize(8),
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderColor: colours.frame,
    borderRadius: scaleSize(10),
    backgroundColor: colours.white,
  },
  narrow: {width: scaleSize(150)},
  long: {width: 'auto', maxWidth: '100%', paddingHorizontal: scaleSize(24)},
  chosen: {borderColor: colours.main, backgroundColor: colours.chosen},
  name: {fontSize: scaleSize(26), color: colours.quiet},
  chosenName: {fontWeight: 'bold', color: colours.main},
})
