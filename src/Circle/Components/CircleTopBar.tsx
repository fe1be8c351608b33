import {Image, StyleSheet, View} from 'react-native'
import {colours} from '../../ui/colours'
import {Pressable} from '../../ui/Press'
import {phoneDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {CircleImages} from '../Assets/images'

const connection: Record<number, string> = {0: '(未连接) ', 2: '(连接中) ', 3: '(连接中) '}

/** The title bar of a chat, with the state of its connection. Offered to the circle's screens; none uses it today. */
export function CircleTopBar({title, tcpStatus, goBack}: {title: string; tcpStatus?: number; goBack?: () => void}) {
  return (
    <View style={styles.bar}>
      <Pressable accessibilityLabel="返回" style={styles.back} onPress={goBack}>
        <Image source={CircleImages.arrowLeft} style={styles.arrow} />
      </Pressable>
      <Text style={styles.title} numberOfLines={1}>
        {title}
        {connection[tcpStatus ?? 1]}
      </Text>
    </View>
  )
}

const {scaleSize, screenW} = phoneDesign

const styles = StyleSheet.create({
  bar: {flexDirection: 'row', alignItems: 'center'},
  back: {width: scaleSize(48), height: scaleSize(44), alignItems: 'center', justifyContent: 'center'},
  arrow: {width: scaleSize(24), height: scaleSize(24)},
  title: {
    width: screenW - scaleSize(96),
    lineHeight: scaleSize(44),
    textAlign: 'center',
    fontSize: scaleSize(18),
    fontWeight: 'bold',
    color: colours.title,
  },
})
