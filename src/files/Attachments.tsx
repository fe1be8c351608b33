import type {ReactNode} from 'react'
import {Image, StyleSheet, View} from 'react-native'
import {colours} from '../ui/colours'
import {inWidth} from '../ui/pictures/storedPicture'
import {Pressable} from '../ui/Press'
import {officeDesign} from '../ui/scale'
import {Text} from '../ui/Text'
import {FileRow} from './FileRow'
import {isPicture, type FileRecord} from './records'
import type {FileSource} from './source'
import {useViewer} from './viewer'

type Props = {
  source: Pick<FileSource<FileRecord>, 'show'>
  files: readonly Pick<FileRecord, 'fileName' | 'filePath'>[]
  /** stands over the pictures */
  title?: string
  /** files first, no captions, and pictures that are larger and open in their full size */
  plain?: boolean
}

/** Stored files to look at: pictures open full screen, others in the host's viewer. */
export function Attachments({source, files, title = '图片', plain = false}: Props) {
  const showPictures = useViewer()
  const pictures = files.filter(({filePath}) => isPicture(filePath)).map(({filePath}) => filePath)
  const others = files.filter(({filePath}) => !isPicture(filePath))
  const caption = (text: string) => !plain && <Text style={styles.caption}>{`${text}：`}</Text>

  const blocks: ReactNode[] = [
    pictures.length > 0 && (
      <View key="pictures">
        {caption(title)}
        <View style={styles.pictures}>
          {pictures.map((address, index) => (
            <Pressable
              key={index}
              accessibilityRole="imagebutton"
              accessibilityLabel={`${title}${index + 1}`}
              onPress={() => showPictures(plain ? pictures : pictures.map(one => inWidth(one, 800)), index)}>
              <Image source={{uri: inWidth(address, plain ? 300 : 100)}} style={[styles.picture, plain && styles.larger]} />
            </Pressable>
          ))}
        </View>
      </View>
    ),
    others.length > 0 && (
      <View key="files" style={styles.files}>
        {caption('文件')}
        {others.map((file, at) => (
          <FileRow key={at} name={file.fileName} path={file.filePath} onPress={() => source.show(file)} />
        ))}
      </View>
    ),
  ]
  return files.length > 0 && <View style={styles.all}>{plain ? blocks.reverse() : blocks}</View>
}

const {scaleSize} = officeDesign

const styles = StyleSheet.create({
  all: {gap: scaleSize(20)},
  caption: {marginBottom: scaleSize(12), fontSize: scaleSize(26), color: colours.content},
  pictures: {flexDirection: 'row', flexWrap: 'wrap', gap: scaleSize(16)},
  picture: {width: scaleSize(105), height: scaleSize(105), borderRadius: scaleSize(8), backgroundColor: colours.line},
  larger: {width: scaleSize(110), height: scaleSize(110)},
  files: {gap: scaleSize(12)},
})
