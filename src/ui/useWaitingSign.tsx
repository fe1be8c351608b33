import {useEffect, useState} from 'react'
import {ActivityIndicator, StyleSheet, View} from 'react-native'
import {useOverlays} from './overlays'
import {Text} from './Text'

/** What takes less needs no sign, which would only flicker. */
const patience = 250

/** Says over the page that it waits. The page can be used meanwhile. */
export function useWaitingSign(waits: boolean, text = '正在加载中...'): void {
  const overlays = useOverlays()
  useEffect(() => {
    if (!waits) return
    let close = () => {}
    const timer = setTimeout(() => {
      close = overlays.open({side: 'centre', ground: 'none', draw: () => <Waiting text={text} />}).close
    }, patience)
    return () => {
      clearTimeout(timer)
      close()
    }
  }, [overlays, waits, text])
}

/** `await waitFor(task)`: the same sign for as long as any of these tasks runs. */
export function useWaiting(text?: string): <Result>(task: Promise<Result>) => Promise<Result> {
  const [running, setRunning] = useState(0)
  useWaitingSign(running > 0, text)
  return task => {
    setRunning(count => count + 1)
    return task.finally(() => setRunning(count => count - 1))
  }
}

function Waiting({text}: {text: string}) {
  return (
    <View style={styles.box}>
      <ActivityIndicator size="large" color="#FFFFFF" />
      <Text style={styles.text}>{text}</Text>
    </View>
  )
}

const styles = StyleSheet.create({
  box: {padding: 22, borderRadius: 12, alignItems: 'center', backgroundColor: 'rgba(0, 0, 0, 0.7)'},
  text: {marginTop: 12, fontSize: 14, color: '#FFFFFF'},
})
