import type {ReactNode} from 'react'
import {StyleSheet, View} from 'react-native'
import {phoneDesign} from '../../ui/scale'
import {TopBar} from '../TopBar'

/** The page of a list of dialogs: a white panel on a tinted ground. */
export const DialogsPage = ({back, head, children}: {back: () => void; head?: ReactNode; children: ReactNode}) => (
  <View style={styles.page}>
    <TopBar title="消息" clear back={back} />
    {head}
    <View style={styles.panel}>{children}</View>
  </View>
)

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: '#DDF5F1'},
  panel: {
    flex: 1,
    overflow: 'hidden',
    borderTopLeftRadius: scaleSize(20),
    borderTopRightRadius: scaleSize(20),
    backgroundColor: '#FFFFFF',
  },
})
