import {Image, StyleSheet, View, type ImageStyle} from 'react-native'
import {localAddress} from '../../device/files'
import {colours} from '../../ui/colours'
import {Pressable} from '../../ui/Press'
import {phoneDesign} from '../../ui/scale'
import {CircleImages} from '../Assets/images'
import {CircleUtils} from '../CircleUtils'
import type {Picture} from '../records'

type Props = {pictures: Picture[]; onRemove: (index: number) => void}

/** The pictures of a post that isn't published yet, three to a row. */
export function PickedPictures({pictures, onRemove}: Props) {
  return (
    <View style={styles.block}>
      {pictures.map(({url}, index) => (
        <View key={`${index} ${url}`}>
          <Pressable
            accessibilityRole="imagebutton"
            accessibilityLabel={`图片${index + 1}`}
            onPress={() => CircleUtils.prevImage(pictures, index)}>
            <Image source={{uri: localAddress(url)}} style={[styles.picture, cornersOf(index, pictures.length)]} />
          </Pressable>
          <Pressable
            repeats
            accessibilityLabel={`删除图片${index + 1}`}
            hitSlop={8}
            style={styles.remove}
            onPress={() => onRemove(index)}>
            <Image source={CircleImages.closeImg} style={styles.removePicture} />
          </Pressable>
        </View>
      ))}
    </View>
  )
}

const perRow = 3

/** The block of pictures is rounded, not each picture. */
function cornersOf(index: number, count: number): ImageStyle {
  const lastRow = Math.floor((count - 1) / perRow) * perRow
  return {
    ...(index === 0 && {borderTopLeftRadius: corner}),
    ...(index === Math.min(count, perRow) - 1 && {borderTopRightRadius: corner}),
    ...(index === lastRow && {borderBottomLeftRadius: corner}),
    ...(index === count - 1 && {borderBottomRightRadius: corner}),
  }
}

const {scaleSize} = phoneDesign
const corner = scaleSize(8)

const styles = StyleSheet.create({
  block: {flexDirection: 'row', flexWrap: 'wrap', gap: scaleSize(4), padding: scaleSize(16)},
  picture: {width: scaleSize(110), height: scaleSize(110), backgroundColor: colours.blank},
  remove: {position: 'absolute', top: scaleSize(4), right: scaleSize(4)},
  removePicture: {width: scaleSize(20), height: scaleSize(20)},
})
