import type {ReactNode} from 'react'
import {Image, Pressable, StyleSheet, View} from 'react-native'
import {ChatImages} from '../../chat/images'
import {phoneDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'

/** The frame of the chats' drawers. */
export const ChatSheet = ({title, close, children}: {title: string; close: () => void; children: ReactNode}) => (
  <View style={styles.sheet}>
    <View style={styles.head}>
      <Text style={styles.title}>{title}</Text>
      <Pressable accessibilityRole="button" accessibilityLabel="关闭面板" hitSlop={12} onPress={close}>
        <Image source={ChatImages.Common.close} style={styles.icon} />
      </Pressable>
    </View>
    {children}
  </View>
)

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  sheet: {
    paddingHorizontal: scaleSize(18),
    paddingBottom: scaleSize(16),
    borderTopLeftRadius: scaleSize(20),
    borderTopRightRadius: scaleSize(20),
    backgroundColor: '#FFFFFF',
  },
  head: {height: scaleSize(52), flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between'},
  title: {fontSize: scaleSize(17), fontWeight: 'bold', color: '#353739'},
  icon: {width: scaleSize(22), height: scaleSize(22)},
})
