import {useEffect, useState} from 'react'
import {Image, ScrollView, StyleSheet, View} from 'react-native'
import {useStore} from 'zustand'
import {useInSight} from '../../hostpage/hooks'
import {openOnHost} from '../../hostpage/openOnHost'
import {numberOf, recordOf} from '../../text/json'
import {Blank} from '../../ui/Blank'
import {colours} from '../../ui/colours'
import {useOverlays} from '../../ui/overlays/overlays'
import {Pressable} from '../../ui/Press'
import {phoneDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {CompImage} from '../Components/CompImage'
import {GroupNavBar} from '../Components/GroupNavBar'
import {HeadImage} from '../Components/HeadImage'
import {useGroupNavigation, useGroupParams} from '../navigation'
import {useGroupPage, useRights} from '../page'
import {GroupNoticeFileList} from './GroupNoticeFileList'
import {contentOf, type Notice, type Picture} from './notices'
import {createNoticeView, useTold} from './noticeView'
import {PinnedBadge} from './PinnedBadge'
import {usePictureRatio} from './usePictureRatio'

export function GroupNoticeDetail() {
  const page = useGroupPage()
  const opened = useGroupParams<'GroupNoticeDetail'>()?.noticeId
  const noticeId = opened ?? page.launch.noticeId
  const {toast} = useOverlays()
  const [view] = useState(() => createNoticeView(page, noticeId, toast))
  const shown = useStore(view.store)

  // The list has done so for those that it opens.
  const launched = opened === undefined
  useEffect(() => {
    const {userName, userId, chatId: groupId} = page.launch
    if (launched) void page.api.clearNoticeHint({userName, groupId, userId})
  }, [launched, page])

  useTold('published', view.forget)
  // Also after the user comes back from changing it, or from another page.
  const seen = useInSight()
  useEffect(() => {
    if (!seen) return
    void view.load()
    return view.close
  }, [view, seen])

  return (
    <View style={styles.screen}>
      <GroupNavBar title="公告详情" />
      {shown.state === 'waiting' && <Blank waits />}
      {shown.state === 'failed' && <Blank failed={`${shown.message}~`} again={() => void view.load()} />}
      {shown.state === 'ready' && <Shown notice={shown.notice} />}
    </View>
  )
}

function Shown({notice}: {notice: Notice}) {
  const navigation = useGroupNavigation()
  const mayWrite = useRights(useGroupPage())('writeNotices')
  const {userId, userName, createTime, top, readCount, sign, signPic} = notice
  const content = contentOf(notice)
  const {word, pictures = [], files = []} = content ?? {word: '公告内容无法显示'}
  const addresses = pictures.map(({url}) => ({originUrl: url}))

  return (
    <ScrollView contentContainerStyle={styles.content}>
      <View style={styles.head}>
        <HeadImage userId={userId} userName={userName} size={40} />
        <View style={styles.author}>
          <View style={styles.name}>
            <Text style={styles.nameText} numberOfLines={1}>
              {userName}
            </Text>
            {top === 1 && <PinnedBadge />}
          </View>
          <Text style={styles.time}>{createTime}</Text>
        </View>
        <Pressable hitSlop={12} onPress={() => navigation.navigate('GroupNoticeDetailList', {afficheId: notice.id})}>
          <Text style={styles.readers}>{`${readCount}人已读`}</Text>
        </Pressable>
      </View>
      {word ? (
        <Text selectable style={styles.word}>
          {word}
        </Text>
      ) : null}
      {pictures.map((picture, place) => (
        <NoticePicture
          key={`${place} ${picture.url}`}
          picture={picture}
          onPress={() => openOnHost('ToastExample', 'prevBigImg', addresses, place)}
        />
      ))}
      {files.length > 0 && <Text style={styles.heading}>文件</Text>}
      {files.map((file, place) => (
        <GroupNoticeFileList key={place} item={file} />
      ))}
      {signPic !== '' && <Signature url={signPic} />}
      {mayWrite && !sign && content && (
        <Pressable style={styles.edit} onPress={() => navigation.navigate('GroupNoticeEditor', {notice})}>
          <Text style={styles.editText}>编辑公告</Text>
        </Pressable>
      )}
    </ScrollView>
  )
}

/** The servers know the sizes of pictures that were stored with the notice. */
function knownRatio({params}: Picture): number | undefined {
  const {width, height} = recordOf(recordOf(params).body)
  return numberOf(width) / numberOf(height) || undefined
}

function NoticePicture({picture, onPress}: {picture: Picture; onPress: () => void}) {
  const aspectRatio = usePictureRatio(picture.url, knownRatio(picture)) ?? 1
  return (
    <Pressable accessibilityRole="imagebutton" accessibilityLabel="公告图片" onPress={onPress}>
      <CompImage url={picture.url} style={[styles.picture, {aspectRatio}]} />
    </Pressable>
  )
}

function Signature({url}: {url: string}) {
  const aspectRatio = usePictureRatio(url)
  if (!aspectRatio) return null
  return (
    <>
      <Text style={styles.heading}>我的签名</Text>
      <Image accessibilityLabel="我的签名" source={{uri: url}} style={[styles.signature, {aspectRatio}]} />
    </>
  )
}

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  screen: {flex: 1, backgroundColor: colours.screen},
  content: {margin: scaleSize(12), padding: scaleSize(18), borderRadius: scaleSize(12), backgroundColor: colours.white},
  head: {flexDirection: 'row', alignItems: 'center'},
  author: {flex: 1, marginHorizontal: scaleSize(10)},
  name: {flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: scaleSize(8)},
  nameText: {flexShrink: 1, fontSize: scaleSize(16), fontWeight: 'bold', color: colours.title},
  time: {marginTop: scaleSize(2), fontSize: scaleSize(12), color: colours.content},
  readers: {fontSize: scaleSize(13), color: colours.main},
  word: {marginTop: scaleSize(16), fontSize: scaleSize(16), lineHeight: scaleSize(26), color: colours.title},
  picture: {width: '100%', marginTop: scaleSize(12), borderRadius: scaleSize(8), backgroundColor: colours.line},
  heading: {marginTop: scaleSize(20), fontSize: scaleSize(15), fontWeight: 'bold', color: colours.title},
  signature: {width: scaleSize(120), marginTop: scaleSize(8)},
  edit: {
    height: scaleSize(44),
    marginTop: scaleSize(24),
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: scaleSize(22),
    backgroundColor: colours.main,
  },
  editText: {fontSize: scaleSize(16), color: colours.white},
})
