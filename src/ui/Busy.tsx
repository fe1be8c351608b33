import {ActivityIndicator, StyleSheet, View} from 'react-native'
import {colours} from './colours'

/** Something is on its way. */
export function Busy({small}: {small?: boolean}) {
  return (
    <View style={styles.busy} accessibilityLabel="加载中" accessibilityRole="progressbar">
      <ActivityIndicator size={small ? 'small' : 'large'} color={colours.main} />
    </View>
  )
}

const styles = StyleSheet.create({busy: {padding: 12, alignItems: 'center', justifyContent: 'center'}})
