import {ActivityIndicator, StyleSheet, View} from 'react-native'
import {useOverlays} from './overlays'

/**
 * Covers the screen while something runs that must not be disturbed: `await cover(save())`. However the task ends,
 * the cover ends with it.
 */
export function useCover(): <Result>(task: Promise<Result>) => Promise<Result> {
  const overlays = useOverlays()
  return task => {
    const {close} = overlays.open({side: 'centre', ground: 'clear', locked: true, draw: () => <Running />})
    return task.finally(close)
  }
}

const Running = () => (
  <View style={styles.box} accessibilityLabel="请稍候" accessibilityRole="progressbar">
    <ActivityIndicator size="large" color="#FFFFFF" />
  </View>
)

const styles = StyleSheet.create({box: {padding: 24, borderRadius: 12, backgroundColor: 'rgba(0, 0, 0, 0.7)'}})
