import {ActivityIndicator, Image, StyleSheet, View} from 'react-native'
import {localAddress} from '../device/files'
import {colours, faded} from '../ui/colours'
import {icons} from '../ui/icons'
import {useMenu} from '../ui/overlays/menu'
import {inWidth} from '../ui/pictures/storedPicture'
import {Pressable} from '../ui/Press'
import {Remove} from '../ui/Remove'
import {officeDesign} from '../ui/scale'
import {Text} from '../ui/Text'
import {FileRow} from './FileRow'
import {isPicture, type FileRecord} from './records'
import type {FileSource} from './source'
import {storedIn, useSent, type Attachment, type ChangeFiles, type Picked} from './uploads'
import {useViewer} from './viewer'

type Props<Stored extends FileRecord> = {
  source: FileSource<Stored>
  files: readonly Attachment<Stored>[]
  /** an upload that goes on after the screen has gone ends here too */
  change: ChangeFiles<Stored>
  /** stores what was picked, where that is more than putting it into `files` */
  add?: (picked: Picked[]) => void
  title?: string
  /** what the field is called where that stands over it already */
  label?: string
  required?: boolean
}

const isShown = ({name, stored}: Attachment<FileRecord>): boolean => isPicture(stored?.filePath ?? name)
/** The picture on the device is drawn on, so that nothing flickers when it has arrived. */
const thumbnailOf = ({path, stored}: Attachment<FileRecord>): string =>
  path ? localAddress(path) : inWidth(stored?.filePath ?? '', 100)
/** The album takes pictures from the network alone. */
const pictureOf = ({path = '', stored}: Attachment<FileRecord>): string =>
  stored ? inWidth(stored.filePath, 800) : localAddress(path)

/** A field to which pictures and files are added. */
export function FileField<Stored extends FileRecord>({
  source,
  files,
  change,
  add,
  title = '上传附件',
  label,
  required,
}: Props<Stored>) {
  const menu = useMenu()
  const showPictures = useViewer()
  const pictures = files.filter(isShown)
  const others = files.filter(file => !isShown(file))
  const arrived = storedIn(files).length
  const uploads = arrived < files.length

  async function pick(): Promise<void> {
    const kind = await menu('图片', '文件')
    if (!kind) return
    const picked = await source.pick(kind === '图片' ? 'pictures' : 'files')
    if (add) add(picked)
    else await source.add(picked, change)
  }

  const remove = ({key}: Attachment<Stored>) => change(now => now.filter(file => file.key !== key))

  return (
    <View style={styles.field}>
      <Pressable accessibilityLabel={label ?? title} disabled={uploads} style={styles.head} onPress={pick}>
        {required && <Image accessibilityLabel="必填" source={icons.required} style={styles.star} />}
        <Text style={[styles.title, label !== undefined && styles.lesser]}>{title}</Text>
        {uploads ? (
          <>
            <ActivityIndicator size="small" color={colours.main} />
            <Text style={styles.count}>{`正在上传(${arrived}/${files.length})...`}</Text>
          </>
        ) : (
          <Image source={icons.upload} style={styles.upload} />
        )}
      </Pressable>
      {pictures.length > 0 && (
        <View style={styles.pictures}>
          {pictures.map((file, index) => (
            <Picture
              key={file.key}
              file={file}
              onPress={() => showPictures(pictures.map(pictureOf), index)}
              onRemove={() => remove(file)}
            />
          ))}
        </View>
      )}
      {others.map(file => (
        <OtherFile key={file.key} file={file} show={source.show} onRemove={() => remove(file)} />
      ))}
    </View>
  )
}

type FileProps = {file: Attachment<FileRecord>; onRemove: () => void}

function Picture({file, onPress, onRemove}: FileProps & {onPress: () => void}) {
  const sent = useSent(file.key)
  return (
    <View>
      <Pressable accessibilityRole="imagebutton" accessibilityLabel={file.name} onPress={onPress}>
        <Image source={{uri: thumbnailOf(file)}} resizeMethod="resize" style={styles.picture} />
        {!file.stored && (
          <View style={[styles.picture, styles.sending]}>
            <Text style={styles.sent}>{`${Math.floor(sent * 99)}%`}</Text>
          </View>
        )}
      </Pressable>
      <Remove name={file.name} corner={styles.badge} onPress={onRemove} />
    </View>
  )
}

function OtherFile({file, show, onRemove}: FileProps & {show: (file: FileRecord) => void}) {
  const {key, name, stored} = file
  const sent = useSent(key)
  return (
    <FileRow
      name={name}
      path={stored?.filePath ?? name}
      sent={stored ? undefined : sent}
      onPress={stored && (() => show(stored))}
      tool={<Remove name={name} onPress={onRemove} />}
    />
  )
}

const {scaleSize} = officeDesign
const side = scaleSize(135)

const styles = StyleSheet.create({
  field: {gap: scaleSize(20)},
  head: {minHeight: scaleSize(88), marginVertical: -scaleSize(22), flexDirection: 'row', alignItems: 'center', gap: scaleSize(8)},
  star: {width: scaleSize(16), height: scaleSize(16)},
  title: {flex: 1, fontSize: scaleSize(30), fontWeight: 'bold', color: colours.title},
  lesser: {fontWeight: 'normal', color: colours.content},
  upload: {width: scaleSize(40), height: scaleSize(40)},
  count: {fontSize: scaleSize(26), color: colours.content},
  pictures: {flexDirection: 'row', flexWrap: 'wrap', gap: scaleSize(28)},
  picture: {width: side, height: side, borderRadius: scaleSize(12), backgroundColor: colours.line},
  sending: {position: 'absolute', alignItems: 'center', justifyContent: 'center', backgroundColor: faded(colours.black, 0.45)},
  sent: {fontSize: scaleSize(26), color: colours.white},
  badge: {position: 'absolute', top: -scaleSize(14), right: -scaleSize(14)},
})
