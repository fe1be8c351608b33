import {Image, StyleSheet, View} from 'react-native'
import {ChatImages} from '../../chat/images'
import {colours, faded} from '../../ui/colours'
import {Pressable} from '../../ui/Press'
import {phoneDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {statuses} from './statuses'
import {useWorkbench} from './workbench'

/** Whether the agent serves now. */
export function CustomerServerStatusPopover({onChange}: {onChange: (code: number) => void}) {
  const status = useWorkbench(now => now.workStatus)
  return (
    <View style={styles.popover}>
      {statuses.map(({word, icon}, code) => (
        <Pressable
          key={word}
          accessibilityRole="radio"
          accessibilityState={{selected: code === status}}
          accessibilityLabel={word}
          touch="row"
          style={styles.row}
          onPress={() => onChange(code)}>
          <Image source={icon} style={styles.icon} />
          <Text style={styles.word}>{word}</Text>
          {code === status && <Image source={ChatImages.Common.bluecheck} style={styles.icon} />}
        </Pressable>
      ))}
    </View>
  )
}

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  popover: {
    width: scaleSize(200),
    paddingVertical: scaleSize(8),
    borderRadius: scaleSize(12),
    backgroundColor: colours.white,
    boxShadow: `0 4px 20px ${faded(colours.black, 0.12)}`,
  },
  row: {height: scaleSize(50), flexDirection: 'row', alignItems: 'center', gap: scaleSize(10), paddingHorizontal: scaleSize(16)},
  icon: {width: scaleSize(18), height: scaleSize(18)},
  word: {flex: 1, fontSize: scaleSize(15), color: colours.title},
})
