import {useEffect} from 'react'
import {ActivityIndicator, StyleSheet, View} from 'react-native'
import {useOverlays} from './overlays'
import {Text} from './Text'

/** Covers the page while it waits, so that nothing can be tapped meanwhile. */
export function useCover(waits: boolean, text = '正在加载中...'): void {
  const overlays = useOverlays()
  useEffect(() => {
    if (!waits) return
    const cover = overlays.open({side: 'centre', ground: 'clear', locked: true, draw: () => <Waiting text={text} />})
    return cover.close
  }, [overlays, waits, text])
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
