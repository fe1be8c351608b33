import {useState} from 'react'
import {Image, StyleSheet, View, type ImageSourcePropType} from 'react-native'
import {colours} from '../../ui/colours'
import {inWidth} from '../../ui/pictures/storedPicture'
import {phoneDesign} from '../../ui/scale'
import {ChatImages} from '../images'

type Props = {
  photo?: string | null
  /** in place of a photograph */
  face: ImageSourcePropType
  size: number
  radius?: number
  /** 0 a man, 1 a woman; told by a badge */
  gender?: number
}

export function ChatAvatar({photo, face, size, radius = 8, gender}: Props) {
  const [lost, setLost] = useState<string>()
  const side = scaleSize(size)
  const shown = photo && photo !== lost ? {uri: inWidth(photo, 100)} : face
  const badge = gender === 0 ? ChatImages.List.sexMan : gender === 1 ? ChatImages.List.sexWoman : undefined
  return (
    <View>
      <Image
        source={shown}
        fadeDuration={0}
        style={{width: side, height: side, borderRadius: scaleSize(radius), backgroundColor: colours.line}}
        onError={() => setLost(photo ?? undefined)}
      />
      {badge && <Image source={badge} style={styles.badge} />}
    </View>
  )
}

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  badge: {position: 'absolute', right: -2, bottom: -2, width: scaleSize(14), height: scaleSize(14)},
})
