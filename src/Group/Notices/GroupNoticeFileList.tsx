import {Image, StyleSheet, View} from 'react-native'
import {openOnHost} from '../../hostpage/openOnHost'
import {isWebPage} from '../../text/addresses'
import {numberOf, textOf, wordOf} from '../../text/json'
import {fileNameIn} from '../../text/names'
import {sizeInUnit} from '../../text/sizes'
import {colours} from '../../ui/colours'
import {useOverlays} from '../../ui/overlays/overlays'
import {Pressable} from '../../ui/Press'
import {phoneDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {GroupImages} from '../assets/images'
import {fileIcon} from '../Components/fileIcon'
import type {Attachment} from './notices'

type Props = {
  item: Attachment
  /** takes the file out of the notice */
  handleDel?: () => void
}

/** A file that belongs to a notice. A tap opens it. */
export function GroupNoticeFileList({item: {body}, handleDel}: Props) {
  const {toast} = useOverlays()
  const url = textOf(body.url)
  const filename = wordOf(body.filename)
  const {size, unit} = sizeInUnit(numberOf(body.filesize))

  function open() {
    if (isWebPage(url) && filename) openOnHost('ToastExample', 'onFileBubbleClick', url, fileNameIn(filename))
    else toast('文件打开错误')
  }

  return (
    <View style={styles.row}>
      <Pressable style={styles.file} onPress={open}>
        <Image source={fileIcon(filename)} style={styles.icon} />
        <View style={styles.texts}>
          <Text style={styles.name} numberOfLines={1}>
            {filename}
          </Text>
          <Text style={styles.size}>{`${Number(size.toFixed(2))}${unit}`}</Text>
        </View>
      </Pressable>
      {handleDel && (
        <Pressable repeats accessibilityLabel={`删除${filename}`} hitSlop={10} onPress={handleDel}>
          <Image source={GroupImages.Group.del} style={styles.delete} />
        </Pressable>
      )}
    </View>
  )
}

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    marginTop: scaleSize(8),
    borderRadius: scaleSize(8),
    backgroundColor: colours.screen,
  },
  file: {flex: 1, flexDirection: 'row', alignItems: 'center', padding: scaleSize(10)},
  icon: {width: scaleSize(40), height: scaleSize(40), marginRight: scaleSize(10)},
  texts: {flex: 1},
  name: {fontSize: scaleSize(15), fontWeight: 'bold', color: colours.title},
  size: {marginTop: scaleSize(2), fontSize: scaleSize(12), color: colours.content},
  delete: {width: scaleSize(20), height: scaleSize(20), marginRight: scaleSize(10)},
})
