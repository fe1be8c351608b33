import {useEffect, useRef, useState, type ReactNode} from 'react'
import {StyleSheet, View} from 'react-native'
import {useClosePage, useLogin} from '../../hostpage/hooks'
import {createGate} from '../../tasks/gate'
import type {ListRef} from '../../ui/lists/List'
import {PagedList} from '../../ui/lists/PagedList'
import {phoneDesign} from '../../ui/scale'
import {CircleBlankState} from '../Components/CircleBlankState'
import {CircleNavBar} from '../Components/CircleNavBar'
import {CirclePostCard} from '../Components/CirclePostCard'
import {WriteButton} from '../Components/WriteButton'
import {useTold} from '../events'
import {useCircleNavigation, usePush} from '../navigation'
import {likeOrUnlike} from '../posts'
import {TalkStore} from '../TalkStore'
import {createFeed, usePostIds, type FeedSettings} from './feed'

type Props = {
  settings?: FeedSettings
  onComment: (id: number) => void
  /** an avatar opens its owner's page */
  opensPeople?: boolean
  /** a comment is being written: the write button makes room */
  writing?: boolean
  children?: ReactNode
}

/** The company's posts under the title bar, and the button to write one. */
export function FeedPage({settings, onComment, opensPeople, writing, children}: Props) {
  const [feed] = useState(() => createFeed(settings))
  const ids = usePostIds(feed)
  const list = useRef<ListRef<number>>(null)
  const closePage = useClosePage()

  const toTop = () => list.current?.scrollToOffset({offset: 0, animated: false})

  useEffect(() => feed.stop, [feed])
  useLogin(() => {
    feed.open()
    toTop()
  })
  // Whoever doesn't find his new post writes it again.
  useTold('Published', toTop)

  return (
    <View style={styles.screen}>
      <CircleNavBar title="Korvu" goBack={closePage} />
      <PagedList
        ref={list}
        pager={feed.pager}
        rows={ids}
        keyOf={String}
        draw={id => <FeedPost id={id} opensPeople={opensPeople} onComment={onComment} />}
        empty={<CircleBlankState type="no_data" />}
        endText="没有更多了~"
        onEndReachedThreshold={0.01}
        initialNumToRender={3}
        contentContainerStyle={styles.posts}
      />
      {!writing && <WriteButton bottom={scaleSize(40)} />}
      {children}
    </View>
  )
}

function FeedPost({id, opensPeople, onComment}: {id: number} & Pick<Props, 'opensPeople' | 'onComment'>) {
  const post = TalkStore.usePost(id)
  const navigation = useCircleNavigation()
  const push = usePush()
  // The second of two quick taps would take the heart back.
  const [mayLike] = useState(() => createGate(1000))
  if (!post) return null
  const openPerson = () => push('PersonInfo', {userId: post.userId})
  return (
    <CirclePostCard
      talkList={post}
      onPress={() => navigation.navigate('TalkDetail', post)}
      onHeadPress={opensPeople ? openPerson : undefined}
      onPressLike={() => void (mayLike() && likeOrUnlike(id))}
      onPressComment={() => onComment(id)}
    />
  )
}

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  screen: {flex: 1},
  // The last post can be scrolled out from under the button.
  posts: {paddingBottom: scaleSize(72)},
})
