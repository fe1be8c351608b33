import type {ReactNode} from 'react'
import {Image, StyleSheet, View} from 'react-native'
import {colours} from '../../ui/colours'
import {sheet} from '../../ui/overlays/sheet'
import {Pressable} from '../../ui/Press'
import {phoneDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {ChatImages} from '../images'

type Props = {
  title: string
  close: () => void
  /** for a question or a rating, where all stands in the middle */
  centred?: boolean
  children: ReactNode
}

/** The frame of the chats' drawers. */
export const ChatSheet = ({title, close, centred = false, children}: Props) => (
  <View style={[styles.sheet, centred && styles.centred]}>
    <View style={styles.head}>
      <Text style={[styles.title, centred && styles.centredTitle]}>{title}</Text>
      <Pressable accessibilityLabel="关闭面板" hitSlop={12} onPress={close}>
        <Image source={ChatImages.Common.close} style={styles.icon} />
      </Pressable>
    </View>
    {children}
  </View>
)

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  sheet: {...sheet, paddingHorizontal: scaleSize(18), paddingBottom: scaleSize(16)},
  centred: {alignItems: 'center', paddingBottom: scaleSize(30)},
  head: {
    minHeight: scaleSize(52),
    paddingVertical: scaleSize(12),
    alignSelf: 'stretch',
    flexDirection: 'row',
    alignItems: 'center',
  },
  title: {flex: 1, fontSize: scaleSize(17), fontWeight: 'bold', color: colours.title},
  centredTitle: {marginLeft: scaleSize(22), textAlign: 'center'},
  icon: {width: scaleSize(22), height: scaleSize(22)},
})
