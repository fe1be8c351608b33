import {useEffect, useRef, useState} from 'react'
import {Image, Pressable, StyleSheet, View} from 'react-native'
import {on} from '../../device/host'
import {useClosePage, useLaunch} from '../../hostpage/createRoot'
import {PagedList, type PagedListRef} from '../../ui/PagedList'
import {CircleImages} from '../Assets/images'
import {CircleBlankState} from '../Components/CircleBlankState'
import {useCommentDrawer} from '../Components/CircleCommentDrawer'
import {CircleNavBar} from '../Components/CircleNavBar'
import {CirclePostCard} from '../Components/CirclePostCard'
import {CircleUtils} from '../CircleUtils'
import {useCircleNavigation} from '../navigation'
import {commentInList, likeOrUnlike} from '../posts'
import type {HomeInitParams} from '../records'
import {circleClear} from '../redDot'
import {CircleEventBus} from '../session'
import {TalkStore} from '../TalkStore'
import {createFeed} from './feed'

/** The company's feed. */
export function CircleHome() {
  const [feed] = useState(createFeed)
  const ids = TalkStore.useIds()
  const list = useRef<PagedListRef<number>>(null)
  const closePage = useClosePage()
  const navigation = useCircleNavigation()

  useEffect(() => {
    feed.start()
    return feed.stop
  }, [feed])
  useEffect(() => on('CircleClear', circleClear), [])
  useLaunch<HomeInitParams>(launch => {
    feed.open(launch)
    list.current?.scrollToOffset({offset: 0, animated: false})
  })

  const goBack = () => {
    CircleEventBus.$clearAll()
    closePage()
  }

  return (
    <View style={styles.screen}>
      <CircleNavBar title="Korvu" goBack={goBack} />
      <PagedList
        ref={list}
        pager={feed.pager}
        rows={ids}
        keyOf={String}
        draw={id => <FeedPost id={id} />}
        empty={<CircleBlankState type="no_data" />}
        failed={<CircleBlankState type="no_internet" />}
        endText="没有更多了~"
        onEndReachedThreshold={0.01}
      />
      <Pressable
        accessibilityRole="button"
        accessibilityLabel="发说说"
        style={styles.write}
        onPress={() => navigation.navigate('TalkCreate')}>
        <Image source={CircleImages.edit} style={styles.writePicture} />
      </Pressable>
    </View>
  )
}

function FeedPost({id}: {id: number}) {
  const post = TalkStore.usePost(id)
  const navigation = useCircleNavigation()
  const openCommentDrawer = useCommentDrawer()
  if (!post) return null
  return (
    <CirclePostCard
      talkList={post}
      onPress={() => navigation.navigate('TalkDetail', post)}
      onHeadPress={() => navigation.push('PersonInfo', {userId: post.userId, talkId: String(id)})}
      onPressLike={() => void CircleUtils.stopMove(() => likeOrUnlike(id))}
      onPressComment={() => openCommentDrawer(id, text => commentInList(id, text))}
    />
  )
}

const {scaleSize} = CircleUtils

const styles = StyleSheet.create({
  screen: {flex: 1},
  write: {position: 'absolute', right: scaleSize(16), bottom: scaleSize(40)},
  writePicture: {width: scaleSize(60), height: scaleSize(60)},
})
