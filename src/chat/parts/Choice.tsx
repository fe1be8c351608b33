import {Image, StyleSheet} from 'react-native'
import {colours} from '../../ui/colours'
import {icons} from '../../ui/icons'
import {Pressable} from '../../ui/Press'
import {phoneDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'

type Props = {name: string; isOn: boolean; choose: () => void}

/** One of a few answers that stand beside each other. */
export const Choice = ({name, isOn, choose}: Props) => (
  <Pressable accessibilityRole="radio" accessibilityState={{selected: isOn}} hitSlop={8} style={styles.choice} onPress={choose}>
    <Image source={isOn ? icons.tickOn : icons.tickOff} style={styles.tick} />
    <Text style={styles.name}>{name}</Text>
  </Pressable>
)

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  choice: {flexDirection: 'row', alignItems: 'center', gap: scaleSize(5)},
  tick: {width: scaleSize(18), height: scaleSize(18)},
  name: {fontSize: scaleSize(15), color: colours.title},
})
