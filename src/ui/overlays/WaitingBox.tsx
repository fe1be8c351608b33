import {ActivityIndicator, StyleSheet, View} from 'react-native'
import {colours, faded} from '../colours'
import {Text} from '../Text'

/** Lies over a page while something runs. It stands above the middle, which it leaves to the toasts. */
export const WaitingBox = ({text}: {text?: string}) => (
  <View style={styles.box} accessibilityLabel={text ?? '请稍候'} accessibilityRole="progressbar">
    <ActivityIndicator size="large" color={colours.white} />
    {text && <Text style={styles.text}>{text}</Text>}
  </View>
)

const styles = StyleSheet.create({
  box: {
    marginBottom: 190,
    padding: 22,
    gap: 12,
    alignItems: 'center',
    borderRadius: 12,
    backgroundColor: faded(colours.black, 0.7),
  },
  text: {fontSize: 14, color: colours.white},
})
