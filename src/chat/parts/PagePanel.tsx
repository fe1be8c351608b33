import type {ReactNode} from 'react'
import {StyleSheet, View} from 'react-native'
import {colours} from '../../ui/colours'
import {phoneDesign} from '../../ui/scale'

/** What a page shows below its bar: white, with round shoulders on the page's tinted ground. */
export const PagePanel = ({children}: {children: ReactNode}) => <View style={styles.panel}>{children}</View>

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  panel: {
    flex: 1,
    overflow: 'hidden',
    borderTopLeftRadius: scaleSize(20),
    borderTopRightRadius: scaleSize(20),
    backgroundColor: colours.white,
  },
})
