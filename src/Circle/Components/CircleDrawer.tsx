import type {ReactNode} from 'react'
import {StyleSheet, View} from 'react-native'
import {colours} from '../../ui/colours'
import {sheet} from '../../ui/overlays/sheet'
import {Pressable} from '../../ui/Press'
import {phoneDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'

/** What a drawer shows; with `cancel`, above a button that closes it. */
export const CircleDrawer = ({cancel, children}: {cancel?: () => void; children: ReactNode}) => (
  <View style={styles.drawer}>
    {children}
    {cancel && (
      <Pressable touch="row" style={styles.cancel} onPress={cancel}>
        <Text style={styles.cancelText}>取消</Text>
      </Pressable>
    )}
  </View>
)

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  drawer: {...sheet, paddingVertical: scaleSize(12)},
  cancel: {height: scaleSize(54), alignItems: 'center', justifyContent: 'center'},
  cancelText: {fontSize: scaleSize(16), color: colours.title},
})
