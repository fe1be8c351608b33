import {StyleSheet, View} from 'react-native'
import {phoneDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {CircleImages} from '../Assets/images'
import {CircleCachedImage} from './CircleCachedImage'
import {CircleCommonStyles} from './styles'

export function CircleTextBar({title, text}: {title: string; text?: string}) {
  return (
    <View style={styles.bar}>
      <Text style={[CircleCommonStyles.mainText, styles.title]}>{title}</Text>
      <Text style={CircleCommonStyles.contentText}>{text}</Text>
      <CircleCachedImage source={CircleImages.riaght} style={CircleCommonStyles.icon} />
    </View>
  )
}

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  bar: {flexDirection: 'row', alignItems: 'center', padding: scaleSize(12)},
  title: {flex: 1},
})
