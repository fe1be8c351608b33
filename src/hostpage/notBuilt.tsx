import {StyleSheet, View} from 'react-native'
import {call} from '../device/host'
import {colours} from '../ui/colours'
import {NavBar} from '../ui/NavBar'
import {Text} from '../ui/Text'

/** A plain page for a component whose screens are not there yet. The host closes it through `module`. */
export function notBuilt(module: string, method: 'back' | 'goBack') {
  const close = () => call(module, method)
  const Component = () => <NotBuilt close={close} />
  return () => ({Component})
}

export function NotBuilt({close}: {close: () => void}) {
  return (
    <View style={styles.page}>
      <NavBar leftText="返回" goBack={close} />
      <View style={styles.middle}>
        <Text style={styles.text}>此页面尚未完成</Text>
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: colours.screen},
  middle: {flex: 1, alignItems: 'center', justifyContent: 'center'},
  text: {fontSize: 15, color: colours.content},
})
