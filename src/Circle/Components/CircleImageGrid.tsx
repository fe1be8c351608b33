import {StyleSheet, View, type ImageStyle} from 'react-native'
import {colours} from '../../ui/colours'
import {inSquare} from '../../ui/pictures/storedPicture'
import {Pressable} from '../../ui/Press'
import {phoneDesign} from '../../ui/scale'
import {CircleImages} from '../Assets/images'
import {CircleUtils} from '../CircleUtils'
import type {Picture} from '../records'
import {CircleCachedImage} from './CircleCachedImage'

type Props = {
  /** one to nine pictures */
  imgList: Picture[]
  /** a close button on every picture */
  editable?: boolean
  /** a tap opens the host's viewer */
  preable?: boolean
  onItemClose?: (url: string, index: number) => void
}

/** `size` is the square in which the object storage fits the picture before it sends it. */
type Cell = {width: number; height: number; size: 440 | 330 | 220}

const {scaleSize, screenW} = phoneDesign
const gap = scaleSize(6)
const row = screenW - scaleSize(48)
const halfWidth = (row - gap) / 2
const thirdWidth = (row - 2 * gap) / 3

const single: Cell = {width: scaleSize(228), height: scaleSize(303), size: 440}
const half: Cell = {width: halfWidth, height: halfWidth, size: 330}
const flat: Cell = {width: halfWidth, height: thirdWidth, size: 330}
const third: Cell = {width: thirdWidth, height: thirdWidth, size: 220}
const tall: Cell = {width: row - thirdWidth - gap, height: 2 * thirdWidth + gap, size: 440}
const wide: Cell = {width: row, height: thirdWidth, size: 440}

const thirds = [third, third, third]

/** Number of pictures -> the rows in which they lie. Three don't lie in rows. */
const layouts: Record<number, Cell[][]> = {
  1: [[single]],
  2: [[half, half]],
  4: [
    [half, half],
    [half, half],
  ],
  5: [[flat, flat], thirds],
  6: [thirds, thirds],
  7: [[wide], thirds, thirds],
  8: [[flat, flat], thirds, thirds],
  9: [thirds, thirds, thirds],
}

/** The pictures of a post. */
export function CircleImageGrid({imgList, editable, preable, onItemClose}: Props) {
  const pictures = imgList.slice(0, 9)
  const rows = layouts[pictures.length] ?? []
  const cell = (at: number, {width, height, size}: Cell, corners: ImageStyle) => {
    const url = inSquare(pictures[at]!.url, size)
    const picture = (
      <Pressable
        key={at}
        accessibilityRole="imagebutton"
        accessibilityLabel={`图片${at + 1}`}
        onPress={preable ? () => CircleUtils.prevImage(pictures, at) : undefined}>
        <CircleCachedImage source={{uri: url}} style={[{width, height}, styles.picture, corners]} />
      </Pressable>
    )
    if (!editable) return picture
    return (
      <View key={at}>
        {picture}
        <Pressable accessibilityLabel="删除图片" style={styles.close} onPress={() => onItemClose?.(url, at)}>
          <CircleCachedImage source={CircleImages.closeImg} style={styles.closePicture} />
        </Pressable>
      </View>
    )
  }

  if (pictures.length === 3) {
    return (
      <View style={[styles.grid, styles.row]}>
        {cell(0, tall, {...topLeft, ...bottomLeft})}
        <View style={styles.column}>
          {cell(1, third, topRight)}
          {cell(2, third, bottomRight)}
        </View>
      </View>
    )
  }
  return (
    <View style={styles.grid}>
      {rows.map((cells, line) => {
        const before = rows.slice(0, line).flat().length
        return (
          <View key={line} style={styles.row}>
            {cells.map((one, place) => cell(before + place, one, cornersOf(line, rows.length, place, cells.length)))}
          </View>
        )
      })}
    </View>
  )
}

const corner = scaleSize(8)
const topLeft = {borderTopLeftRadius: corner}
const topRight = {borderTopRightRadius: corner}
const bottomLeft = {borderBottomLeftRadius: corner}
const bottomRight = {borderBottomRightRadius: corner}

/** Only the grid's own corners are rounded. */
const cornersOf = (line: number, lines: number, place: number, places: number): ImageStyle => ({
  ...(line === 0 && place === 0 && topLeft),
  ...(line === 0 && place === places - 1 && topRight),
  ...(line === lines - 1 && place === 0 && bottomLeft),
  ...(line === lines - 1 && place === places - 1 && bottomRight),
})

const styles = StyleSheet.create({
  grid: {margin: scaleSize(12), gap},
  row: {flexDirection: 'row', gap},
  column: {gap},
  picture: {resizeMode: 'cover', backgroundColor: colours.blank},
  close: {position: 'absolute', top: scaleSize(4), right: scaleSize(4)},
  closePicture: {width: scaleSize(20), height: scaleSize(20)},
})
