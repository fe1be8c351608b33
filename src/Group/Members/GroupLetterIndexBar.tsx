import {useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {afterPause} from '../../tasks/afterPause'
import {colours} from '../../ui/colours'
import {Backdrop} from '../../ui/pictures/Backdrop'
import {Pressable} from '../../ui/Press'
import {phoneDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {GroupImages} from '../assets/images'

type Props = {
  letters: readonly [letter: string, row: number][]
  goTo: (row: number) => void
}

const shownFor = 500

/** The letters under which a list has somebody. A tap goes there, and shows for a moment which letter it was. */
export function GroupLetterIndexBar({letters, goTo}: Props) {
  const [tapped, setTapped] = useState('')
  const [bubble, setBubble] = useState(false)
  const [hideLater] = useState(() => afterPause(() => setBubble(false), shownFor).later)

  function tap(letter: string, row: number) {
    setTapped(letter)
    setBubble(true)
    hideLater()
    goTo(row)
  }

  return (
    <View style={styles.bar}>
      {letters.map(([letter, row]) => (
        <Pressable
          repeats
          key={letter}
          accessibilityLabel={`跳到${letter}`}
          hitSlop={{left: 16}}
          style={styles.cell}
          onPress={() => tap(letter, row)}>
          <Text style={[styles.letter, letter === tapped && styles.tapped]}>{letter}</Text>
          {bubble && letter === tapped && (
            <View style={styles.bubble}>
              <Backdrop source={GroupImages.Common.letter} />
              <Text style={styles.bubbleText}>{letter}</Text>
            </View>
          )}
        </Pressable>
      ))}
    </View>
  )
}

const {scaleSize, setSpText} = phoneDesign

const styles = StyleSheet.create({
  bar: {position: 'absolute', top: scaleSize(32), right: 0, bottom: 0, width: scaleSize(28), pointerEvents: 'box-none'},
  cell: {maxHeight: scaleSize(20), flexGrow: 1, alignItems: 'center', justifyContent: 'center'},
  letter: {fontSize: setSpText(11), fontWeight: 'bold', color: colours.grey},
  tapped: {color: colours.main},
  bubble: {
    position: 'absolute',
    right: scaleSize(32),
    width: scaleSize(58),
    height: scaleSize(46),
    justifyContent: 'center',
    pointerEvents: 'none',
  },
  bubbleText: {width: scaleSize(46), textAlign: 'center', fontSize: setSpText(24), fontWeight: 'bold', color: colours.white},
})
