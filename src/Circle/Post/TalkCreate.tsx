import {useRef, useState, type ComponentRef} from 'react'
import {Keyboard, ScrollView, StyleSheet, type TextInput} from 'react-native'
import {useLeave} from '../../hostpage/hooks'
import {useUnfinished} from '../../hostpage/useUnfinished'
import {useOnce} from '../../tasks/useOnce'
import {colours} from '../../ui/colours'
import {AboveKeyboard} from '../../ui/keyboard'
import {useMenu} from '../../ui/overlays/menu'
import {useOverlays} from '../../ui/overlays/overlays'
import {Pressable} from '../../ui/Press'
import {phoneDesign} from '../../ui/scale'
import {Input} from '../../ui/Text'
import {canBeShown, pickPictures, pickVideo, type Album} from '../album'
import {CircleUtils} from '../CircleUtils'
import {CircleNavBar} from '../Components/CircleNavBar'
import {CircleVideoView} from '../Components/CircleVideoView'
import {useTell} from '../events'
import type {Picture, VideoParam} from '../records'
import {ownerNow, useIsMyCircle} from '../session'
import {TalkStore} from '../TalkStore'
import {CircleComposerToolbar} from './CircleComposerToolbar'
import {CircleUploadOverlay} from './CircleUploadOverlay'
import {PickedPictures} from './PickedPictures'
import {faultOf, publish} from './publish'

const mostPictures = 9

type Written = {talkContent: string; pictures: Picture[]; video?: VideoParam}
const nothing: Written = {talkContent: '', pictures: []}

/** Where a post is written, with pictures or a video. */
export function TalkCreate() {
  const leave = useLeave()
  const tell = useTell()
  const isMine = useIsMyCircle()
  const overlays = useOverlays()
  const menu = useMenu()
  const input = useRef<ComponentRef<typeof TextInput>>(null)
  const {written, change, back, done} = useUnfinished(`post ${ownerNow()}`, nothing)
  const {talkContent, pictures, video} = written
  /** The first pick settles it. */
  const [kind, setKind] = useState(video ? '视频' : pictures.length > 0 ? '图片' : undefined)
  const [known] = useState(TalkStore.all)

  const room = mostPictures - pictures.length

  function add(album: Album): void {
    if ('video' in album) {
      setKind('视频')
      return change({pictures: [], video: album.video})
    }
    setKind('图片')
    change({video: undefined})
    const picked = album.pictures.filter(canBeShown)
    if (picked.length < album.pictures.length) CircleUtils.showToast('暂不支持该图片格式')
    if (picked.length > room) return CircleUtils.showToast('可选择图片不可超出9张哦~')
    change(now => ({pictures: [...now.pictures, ...picked]}))
  }

  function write(): void {
    // The back key hides the keyboard and leaves the field its focus, which it can't be given twice.
    if (!Keyboard.isVisible()) input.current?.blur()
    input.current?.focus()
  }

  async function pick(): Promise<void> {
    Keyboard.dismiss()
    const wanted = kind ?? (await menu('图片', '视频'))
    if (!wanted || (wanted === '图片' && room === 0)) return
    const album = await (wanted === '视频' ? pickVideo() : pickPictures(room))
    if (album) add(album)
  }

  const [onCreate] = useOnce(async () => {
    Keyboard.dismiss()
    if (!isMine()) return
    const fault = faultOf(talkContent)
    if (fault) return CircleUtils.showToast(fault)
    const stop = new AbortController()
    const cover = overlays.open({
      side: 'centre',
      ground: 'clear',
      locked: 'ground',
      onClosing: () => stop.abort(),
      draw: () => <CircleUploadOverlay hasPictures={pictures.length > 0} />,
    })
    const draft = {talkContent, pictures, video, circleType: 3, known}
    const published = await publish(draft, picture => tell('ImageUpload', picture), stop.signal)
    if (!published) return
    cover.close()
    if ('failure' in published) return CircleUtils.showToast(published.failure)
    done()
    if (published.post) {
      TalkStore.addTalkData(published.post)
      tell('Published', undefined)
    }
    CircleUtils.showToast('发布成功')
    await new Promise(resolve => setTimeout(resolve, pictures.length > 0 || video ? 1500 : 500))
    leave()
  })

  return (
    <AboveKeyboard style={styles.screen}>
      <CircleNavBar leftText="取消" title="发说说" showRight rightButton="发布" goBack={back} handleRightBtn={onCreate} />
      <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.page}>
        <Pressable touch="none" accessible={false} style={styles.content} onPress={write}>
          <Input
            ref={input}
            autoFocus
            multiline
            maxLength={1000}
            placeholder="写点什么吧"
            placeholderTextColor={colours.tips}
            value={talkContent}
            onChangeText={text => change({talkContent: text})}
            style={styles.input}
          />
          {pictures.length > 0 && (
            <PickedPictures
              pictures={pictures}
              onRemove={index => change({pictures: pictures.filter((_, other) => other !== index)})}
            />
          )}
          {video && <CircleVideoView VideoParam={video} isPreview style={styles.video} />}
        </Pressable>
      </ScrollView>
      <CircleComposerToolbar onPressPickImg={pick} />
    </AboveKeyboard>
  )
}

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  screen: {flex: 1, backgroundColor: colours.white},
  page: {flexGrow: 1},
  content: {flex: 1},
  input: {
    minHeight: scaleSize(120),
    maxHeight: scaleSize(220),
    padding: scaleSize(16),
    fontSize: scaleSize(16),
    lineHeight: scaleSize(24),
    color: colours.title,
    textAlignVertical: 'top',
  },
  video: {marginHorizontal: scaleSize(16)},
})
