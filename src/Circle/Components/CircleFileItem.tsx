import {Image, StyleSheet, View, type ImageSourcePropType} from 'react-native'
import {iconKinds, kindByEnding} from '../../text/fileKinds'
import {sizeInUnit} from '../../text/sizes'
import {colours} from '../../ui/colours'
import {Pressable} from '../../ui/Press'
import {phoneDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {CircleFileTypeImages, CircleImages} from '../Assets/images'
import {CircleUtils} from '../CircleUtils'

type Props = {
  item: {body: {filename: string; filesize?: number; url: string}}
  index: number
  /** a delete mark at the row's end */
  isDel?: boolean
  /** a tap opens the file */
  isClick?: boolean
  handleDel?: (index: number) => void
}

/** One file as a row. Offered to the circle's screens; none uses it today. */
export function CircleFileItem({item: {body}, index, isDel, isClick, handleDel}: Props) {
  const {size, unit} = sizeInUnit(body.filesize ?? 0)
  const icons: Partial<Record<string, ImageSourcePropType>> = CircleFileTypeImages
  return (
    <View style={styles.row}>
      <Pressable style={styles.file} onPress={isClick ? () => void CircleUtils.prevFile(body.url, body.filename) : undefined}>
        <Image source={icons[kindByEnding(body.filename, iconKinds, 'unknownFile')]} style={styles.icon} />
        <View style={styles.texts}>
          <Text style={styles.name} numberOfLines={1}>
            {body.filename}
          </Text>
          <Text style={styles.size}>
            {size}
            {unit}
          </Text>
        </View>
      </Pressable>
      {isDel && (
        <Pressable accessibilityLabel="删除文件" hitSlop={8} onPress={() => handleDel?.(index)}>
          <Image source={CircleImages.del} style={styles.delete} />
        </Pressable>
      )}
    </View>
  )
}

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  row: {flexDirection: 'row', alignItems: 'center', padding: scaleSize(12)},
  file: {flex: 1, flexDirection: 'row', alignItems: 'center'},
  icon: {width: scaleSize(40), height: scaleSize(40), marginRight: scaleSize(10)},
  texts: {flex: 1},
  name: {fontSize: scaleSize(15), fontWeight: 'bold', color: colours.title},
  size: {fontSize: scaleSize(12), color: colours.tips},
  delete: {width: scaleSize(32), height: scaleSize(25), resizeMode: 'contain'},
})
