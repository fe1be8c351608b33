import {Image, ScrollView, StyleSheet, View} from 'react-native'
import {localAddress} from '../../device/files'
import {showToast} from '../../device/showToast'
import {askUser} from '../../hostpage/ask'
import {useLeave} from '../../hostpage/hooks'
import {openOnHost} from '../../hostpage/openOnHost'
import {useUnfinished} from '../../hostpage/useUnfinished'
import {useOnce} from '../../tasks/useOnce'
import {isWebPage} from '../../text/addresses'
import {textOf, textsOf} from '../../text/json'
import {colours} from '../../ui/colours'
import {AboveKeyboard} from '../../ui/keyboard'
import {useCover} from '../../ui/overlays/waiting'
import {Pressable} from '../../ui/Press'
import {Card, Row} from '../../ui/Row'
import {phoneDesign} from '../../ui/scale'
import {Input, Text} from '../../ui/Text'
import {TouchSwitch} from '../../ui/TouchSwitch'
import {GroupImages} from '../assets/images'
import {CompImage} from '../Components/CompImage'
import {useConfirmDrawer} from '../Components/GroupConfirmDrawer'
import {GroupNavBar} from '../Components/GroupNavBar'
import {placeOf} from '../GroupDataCache'
import {useGroupParams} from '../navigation'
import {useGroupPage} from '../page'
import {GroupNoticeFileList} from './GroupNoticeFileList'
import {contentOf, noticesChanged, publishNotice, type Draft, type Notice, type Picture} from './notices'
import {useTell} from './noticeView'

const mostPictures = 9

const draftOf = (notice?: Notice): Draft => ({
  ...((notice && contentOf(notice)) ?? {word: '', pictures: [], files: []}),
  allRead: notice?.allRead ?? 0,
  top: notice?.top ?? 0,
  sign: notice?.sign ?? 0,
})

const flipped = (flag: 0 | 1): 0 | 1 => (flag ? 0 : 1)

/** Writes a notice, or changes one. */
export function GroupNoticeEditor() {
  const page = useGroupPage()
  const editing = useGroupParams<'GroupNoticeEditor'>()
  const former = editing?.notice
  const leave = useLeave()
  const confirm = useConfirmDrawer()
  const cover = useCover()
  const tell = useTell()
  // A notice that is there already, and was half changed, would be taken for what the group reads.
  const place = former ? '' : `notice ${placeOf(page.launch)}`
  const {written: draft, change, done} = useUnfinished(place, draftOf(former))
  const {word, pictures, files, allRead, top, sign} = draft

  async function addPictures() {
    const answer = await askUser<{paths?: unknown}>('EventAlbum', () =>
      openOnHost('ToastExample', 'callAlbum', mostPictures - pictures.length),
    )
    const paths = textsOf(answer?.paths)
    if (pictures.length + paths.length > mostPictures) return showToast('选择图片总和已超过9张，请重新选择')
    change(now => ({pictures: [...now.pictures, ...paths.map(url => ({url}))]}))
  }

  const [publish] = useOnce(async () => {
    if (!former && sign && (word.trim() || pictures.length > 0)) {
      const sure = await confirm('已发布的签署公告不允许再修改，确定要发布吗？')
      if (sure === false) change({sign: 0})
      if (!sure) return
    }
    const fault = await cover(publishNotice(page, draft, editing))
    showToast(fault ?? (former ? '修改成功' : '发表成功'))
    // Also after a failure: it may be published though the answer is lost.
    noticesChanged(page)
    if (fault !== undefined) return
    done()
    tell('published', undefined)
    leave()
  })

  return (
    <AboveKeyboard style={styles.screen}>
      <GroupNavBar title="群公告编辑" rightButton="发表" handleRightBtn={publish} />
      <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.content}>
        <Card style={styles.paper}>
          <Input
            multiline
            style={styles.word}
            placeholder="填写公告，1-2000字"
            placeholderTextColor={colours.tips}
            value={word}
            onChangeText={text => change({word: text})}
          />
          <Pictures pictures={pictures} change={next => change({pictures: next})} add={addPictures} />
          {files.length > 0 && <Text style={styles.heading}>文件</Text>}
          {files.map((file, place) => (
            <GroupNoticeFileList
              key={`${place} ${textOf(file.body.url)}`}
              item={file}
              handleDel={() => change({files: files.filter(other => other !== file)})}
            />
          ))}
        </Card>
        <Card>
          <Row
            title="全员提醒"
            note="开启后会悬浮在聊天窗口，群员阅读后消息"
            right={
              <TouchSwitch label="全员提醒" value={allRead === 1} onValueChange={() => change({allRead: flipped(allRead)})} />
            }
          />
          <Row
            title="设置置顶"
            note="开启后该条公告会显示在最前面"
            right={<TouchSwitch label="设置置顶" value={top === 1} onValueChange={() => change({top: flipped(top)})} />}
          />
          {!former && (
            <Row
              title="签署可读"
              note="开启后该条公告需要群成员签署方可查阅"
              right={<TouchSwitch label="签署可读" value={sign === 1} onValueChange={() => change({sign: flipped(sign)})} />}
            />
          )}
        </Card>
      </ScrollView>
    </AboveKeyboard>
  )
}

type PicturesProps = {pictures: readonly Picture[]; change: (pictures: readonly Picture[]) => void; add: () => void}

function Pictures({pictures, change, add}: PicturesProps) {
  const addresses = pictures.map(({url}) => ({originUrl: url}))
  return (
    <View style={styles.pictures}>
      {pictures.map((picture, place) => (
        <View key={`${place} ${picture.url}`}>
          <Pressable
            accessibilityRole="imagebutton"
            accessibilityLabel={`图片${place + 1}`}
            onPress={() => openOnHost('ToastExample', 'prevBigImg', addresses, place)}>
            <CompImage url={isWebPage(picture.url) ? picture.url : localAddress(picture.url)} style={styles.picture} />
          </Pressable>
          <Pressable
            repeats
            accessibilityLabel={`删除图片${place + 1}`}
            hitSlop={8}
            style={styles.remove}
            onPress={() => change(pictures.filter(other => other !== picture))}>
            <Image source={GroupImages.Group.groupPicClose} style={styles.cross} />
          </Pressable>
        </View>
      ))}
      {pictures.length < mostPictures && (
        <Pressable accessibilityLabel="添加图片" onPress={add}>
          <Image source={GroupImages.Group.groupImageAdd} style={styles.picture} />
        </Pressable>
      )}
    </View>
  )
}

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  screen: {flex: 1, backgroundColor: colours.screen},
  content: {paddingBottom: scaleSize(32)},
  paper: {padding: scaleSize(12)},
  word: {
    minHeight: scaleSize(140),
    padding: 0,
    textAlignVertical: 'top',
    fontSize: scaleSize(16),
    lineHeight: scaleSize(24),
    color: colours.title,
  },
  pictures: {flexDirection: 'row', flexWrap: 'wrap', gap: scaleSize(7), marginTop: scaleSize(12)},
  picture: {width: scaleSize(104), height: scaleSize(104), borderRadius: scaleSize(8), backgroundColor: colours.line},
  remove: {position: 'absolute', top: scaleSize(4), right: scaleSize(4)},
  cross: {width: scaleSize(20), height: scaleSize(20)},
  heading: {marginTop: scaleSize(16), fontSize: scaleSize(15), fontWeight: 'bold', color: colours.title},
})
