import {useRef, useState} from 'react'
import {Animated, StyleSheet, View} from 'react-native'
import {statusBarHeight} from '../../device/host'
import {useBack, useLogin} from '../../hostpage/hooks'
import {useAnswer} from '../../http/useAnswer'
import {createGate} from '../../tasks/gate'
import {Blank} from '../../ui/Blank'
import {colours} from '../../ui/colours'
import type {ListRef} from '../../ui/lists/List'
import {NoRows, PagedList} from '../../ui/lists/PagedList'
import {Word} from '../../ui/Press'
import {phoneDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {CirclePersonalApi, personalKey} from '../api'
import {CircleImages} from '../Assets/images'
import {CircleUtils} from '../CircleUtils'
import {CircleAvatar} from '../Components/CircleAvatar'
import {useCommentDrawer} from '../Components/CircleCommentDrawer'
import {CircleNavBar} from '../Components/CircleNavBar'
import {CirclePostCard} from '../Components/CirclePostCard'
import {CircleTabBar} from '../Components/CircleTabBar'
import {useTold} from '../events'
import {useCircleNavigation, useCircleParams, usePush} from '../navigation'
import {commentInList, likeOrUnlike} from '../posts'
import type {StaffCard, Talk} from '../records'
import {CircleSession} from '../session'
import {TalkStore} from '../TalkStore'
import {createLists, usePosts} from './lists'

const tabs = ['动态', '喜欢']
const nothing = ['暂无说说', '暂无喜欢']
const changeNavHeight = 150
const likeGap = 1000

/** The page of one person: who they are, what they wrote and what they favourited. */
export function PersonInfo() {
  const {userId} = useCircleParams<'PersonInfo'>()
  const push = usePush()
  const back = useBack()
  const openCommentDrawer = useCommentDrawer()
  const blocId = CircleSession.useSession(now => now.blocId)
  const staff = useAnswer(['staff', blocId, userId], () => CirclePersonalApi.getYQUserInfo({userId, getEnterpriseID: blocId}))

  const card = staff.data

  const [lists] = useState(() => createLists(userId))
  const shownCompany = useRef(blocId)
  useLogin(() => {
    if (shownCompany.current !== CircleSession.blocId) {
      shownCompany.current = CircleSession.blocId
      lists.written.empty()
      lists.liked.empty()
    }
    void lists.written.pager.first().then(lists.liked.pager.first)
  })
  useTold('Starred', ({post, marked}) => {
    if (userId === CircleSession.userId) lists.liked.star(post, marked)
  })
  const [pullBoth] = useState(() => async () => {
    await Promise.all([lists.written.pager.pull(), lists.liked.pager.pull()])
  })
  const [selectIndex, select] = useState(0)
  const shown = selectIndex === 0 ? lists.written : lists.liked
  const posts = usePosts(shown)
  const pager = {...shown.pager, pull: pullBoth}

  const list = useRef<ListRef<Talk | 'tabs' | 'nothing'>>(null)
  const [scrolled] = useState(() => new Animated.Value(0))
  const [mayLike] = useState(() => createGate(likeGap))
  const [cardHeight, setCardHeight] = useState(changeNavHeight)

  function changeTab(index: number): void {
    if (index === selectIndex) return
    select(index)
    setTimeout(() => list.current?.scrollToOffset({offset: cardHeight, animated: true}))
  }

  function like(id: number): void {
    if (!mayLike()) return CircleUtils.showToast('不可以频繁点击，稍后重试')
    void likeOrUnlike(id)
  }

  const drawPost = (post: Talk) => (
    <PersonPost
      post={post}
      userId={userId}
      onPress={current => push('TalkDetail', {...current, currentUserId: userId})}
      onHeadPress={post.userId === userId ? undefined : () => push('PersonInfo', {userId: post.userId})}
      onPressComment={() => openCommentDrawer(post.id, (text, written) => commentInList(post.id, text, written))}
      onPressLike={() => like(post.id)}
    />
  )

  return (
    <View style={styles.screen}>
      <Animated.Image
        source={CircleImages['head-bg']}
        style={[
          styles.ground,
          {height: Math.max(250, barHeight + cardHeight + corner)},
          // It would show beside the round corners of the tabs.
          {opacity: scrolled.interpolate({inputRange: [cardHeight - 1, cardHeight], outputRange: [1, 0], extrapolate: 'clamp'})},
        ]}
      />
      {/* Only seen: the bar that fades in over it takes the taps from the start. */}
      <View aria-hidden style={styles.seenOnly}>
        <CircleNavBar leftImgUrl={CircleImages.backWhite} style={[styles.bar, styles.clear]} />
      </View>
      <PagedList
        ref={list}
        pager={pager}
        rows={['tabs' as const, ...(posts.length > 0 ? posts : ['nothing' as const])]}
        keyOf={row => (typeof row === 'string' ? row : String(row.id))}
        stickyHeaderIndices={[1]}
        draw={row => {
          if (row === 'tabs') {
            return <CircleTabBar titleList={tabs} selectIndex={selectIndex} onChangeIndex={changeTab} styleBox={styles.tabs} />
          }
          if (row === 'nothing') {
            return (
              <View style={styles.row}>
                <View style={styles.nothing}>
                  <NoRows
                    small
                    pager={shown.pager}
                    empty={<Blank small picture={CircleImages.nocomments} text={nothing[selectIndex]} />}
                  />
                </View>
              </View>
            )
          }
          return <View style={styles.row}>{drawPost(row)}</View>
        }}
        ListHeaderComponent={
          <Card userId={userId} card={card} again={staff.isError ? staff.refetch : undefined} onHeight={setCardHeight} />
        }
        empty={<View />}
        endText="没有更多了~"
        withoutLastLine={posts.length === 0}
        onEndReachedThreshold={0.05}
        onScroll={event => scrolled.setValue(event.nativeEvent.contentOffset.y)}
        scrollEventThrottle={16}
      />
      <Animated.View
        style={[
          styles.above,
          // All there once the tabs stand under it, which a short card lets them do early.
          {
            opacity: scrolled.interpolate({
              inputRange: [0, Math.min(changeNavHeight, cardHeight)],
              outputRange: [0, 1],
              extrapolate: 'clamp',
            }),
          },
        ]}>
        <CircleNavBar goBack={back} style={styles.bar} />
        {card?.avatar ? (
          <View style={styles.barPerson}>
            <CircleAvatar data={{width: 23, height: 23, radius: 12, fontSize: 10, userId, userName: card.userName}} />
            <Text style={styles.barName} numberOfLines={1}>
              {card.userName}
            </Text>
          </View>
        ) : null}
      </Animated.View>
    </View>
  )
}

type PersonPostProps = Omit<Parameters<typeof CirclePostCard>[0], 'talkList' | 'onPress'> & {
  post: Talk
  onPress: (post: Talk) => void
}

function PersonPost({post, onPress, ...card}: PersonPostProps) {
  const current = TalkStore.usePost(post.id) ?? post
  return <CirclePostCard {...card} talkList={current} onPress={() => onPress(current)} />
}

type CardProps = {
  userId: string
  card: StaffCard | null | undefined
  /** it couldn't be loaded */
  again?: () => unknown
  onHeight: (height: number) => void
}

function Card({userId, card, again, onHeight}: CardProps) {
  const me = CircleSession.useSession(now => now.userId)
  const company = card?.companys?.[0]
  return (
    <View
      style={[styles.card, me === userId && styles.ownCard]}
      onLayout={({nativeEvent}) => onHeight(nativeEvent.layout.height)}>
      <View style={styles.person}>
        {card ? (
          <>
            <CircleAvatar data={{width: 68, height: 68, radius: 12, fontSize: 22, userId, userName: card.userName}} isPrevImge />
            <View style={styles.names}>
              <Text style={styles.name} numberOfLines={1}>
                {card.userName}
              </Text>
              {company ? (
                <Text style={styles.place} numberOfLines={2}>
                  {company.departName || '暂无部门'} · {company.positionName || '暂无岗位'}
                </Text>
              ) : null}
            </View>
          </>
        ) : null}
      </View>
      {again ? <Again onPress={again} /> : <Introduction userId={userId} own={me === userId} />}
    </View>
  )
}

const Again = ({onPress}: {onPress: () => unknown}) => (
  <Word style={styles.introduction} onPress={() => void onPress()}>
    加载失败，点击重试
  </Word>
)

/** Its owner alone sees it, and can write one where there is none. */
function Introduction({userId, own}: {userId: string; own: boolean}) {
  const navigation = useCircleNavigation()
  const {
    data: person,
    isError,
    refetch,
  } = useAnswer([...personalKey(userId), own], () =>
    own ? CirclePersonalApi.getLoginUserPersonal() : CirclePersonalApi.getPersonById(userId),
  )
  if (own && isError) return <Again onPress={refetch} />
  if (!own || person?.userId !== userId) return null
  if (person.introduction) return <Text style={styles.introduction}>{person.introduction}</Text>
  return (
    <Word style={styles.introduction} onPress={() => navigation.navigate('AddIntroduction', {userId})}>
      你还没填写个人简介，点击可添加
    </Word>
  )
}

const {scaleSize} = phoneDesign
const white = colours.white
const barHeight = 44 + statusBarHeight()
const corner = scaleSize(12)

const styles = StyleSheet.create({
  screen: {flex: 1},
  ground: {position: 'absolute', top: 0, width: '100%'},
  seenOnly: {pointerEvents: 'none'},
  clear: {backgroundColor: 'transparent'},
  bar: {height: barHeight},
  above: {position: 'absolute', top: 0, right: 0, left: 0},
  barPerson: {
    position: 'absolute',
    right: scaleSize(60),
    bottom: 0,
    left: scaleSize(60),
    height: 44,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    pointerEvents: 'none',
  },
  barName: {marginLeft: scaleSize(8), fontSize: scaleSize(16), color: colours.title},
  card: {padding: scaleSize(16), minHeight: scaleSize(110)},
  // What comes later has its room from the start.
  ownCard: {minHeight: scaleSize(134)},
  person: {minHeight: scaleSize(68), flexDirection: 'row', alignItems: 'center'},
  names: {flex: 1, marginLeft: scaleSize(14)},
  name: {fontSize: scaleSize(20), fontWeight: 'bold', color: white},
  place: {marginTop: scaleSize(6), fontSize: scaleSize(13), color: white},
  introduction: {marginTop: scaleSize(14), fontSize: scaleSize(13), lineHeight: scaleSize(20), color: white},
  tabs: {paddingBottom: scaleSize(6), backgroundColor: colours.screen, borderTopLeftRadius: corner, borderTopRightRadius: corner},
  // Rows overlap a little: where heights aren't whole pixels, the ground would shine through.
  row: {marginTop: -1, paddingTop: 1, backgroundColor: colours.screen},
  nothing: {
    margin: scaleSize(12),
    borderRadius: scaleSize(12),
    backgroundColor: white,
  },
})
