import {ActivityIndicator, StyleSheet, View} from 'react-native'
import {useOverlays} from './overlays'
import {Text} from './Text'

/**
 * Covers the screen while something runs that must not be disturbed: `await cover(save())`. However the task ends,
 * the cover ends with it. A text says what is being done.
 */
export function useCover(): <Result>(task: Promise<Result>, text?: string) => Promise<Result> {
  const overlays = useOverlays()
  return (task, text) => {
    const {close} = overlays.open({side: 'centre', ground: 'clear', locked: true, draw: () => <Running text={text} />})
    return task.finally(close)
  }
}

const Running = ({text}: {text: string | undefined}) => (
  <View style={styles.box} accessibilityLabel={text ?? '请稍候'} accessibilityRole="progressbar">
    <ActivityIndicator size="large" color="#FFFFFF" />
    {text && <Text style={styles.text}>{text}</Text>}
  </View>
)

const styles = StyleSheet.create({
  box: {padding: 24, gap: 12, alignItems: 'center', borderRadius: 12, backgroundColor: 'rgba(0, 0, 0, 0.7)'},
  text: {fontSize: 14, color: '#FFFFFF'},
})
