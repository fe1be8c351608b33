import {useEffect, useEffectEvent, useImperativeHandle, useRef, useState, type ReactElement, type Ref} from 'react'
import {
  Image,
  StyleSheet,
  View,
  type GestureResponderEvent,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
} from 'react-native'
import {useInSight} from '../../hostpage/hooks'
import {AskAgain} from '../../ui/Blank'
import {Busy} from '../../ui/Busy'
import {colours, faded} from '../../ui/colours'
import {List, type ListRef} from '../../ui/lists/List'
import {usePager, type Pager} from '../../ui/lists/pager'
import {Pressable, Word} from '../../ui/Press'
import {phoneDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {ChatImages} from '../images'
import type {ImMessageRecord, ImSessionRecord} from '../records'
import {useMessages, useRoom} from '../room'

export type ChatListHandle = {toNewest: () => void}

type Props = {
  ref?: Ref<ChatListHandle>
  dialog: ImSessionRecord
  draw: (message: ImMessageRecord) => ReactElement
  /** the last line above the oldest message, once there are no older ones */
  endText?: string
  /** stands there before history was asked for: then a pull, a tap or the old end of a long talk asks for it */
  hint?: string
  /** the newest message stands on top */
  fromTop?: boolean
  /** a finger has come down on the list */
  onTouch?: () => void
}

/**
 * The messages of a dialog: the newest at the bottom, older ones page by page as one goes up. Whoever reads further up
 * keeps his place when a message comes, and is told of it.
 */
export function ChatList({ref, dialog, draw, endText, hint, fromTop, onTouch}: Props) {
  const {chat} = useRoom()
  const messages = useMessages(dialog)
  const history = chat.historyOf(dialog)
  const list = useRef<ListRef<ImMessageRecord>>(null)
  const {state, loading, lost, ended} = usePager(history)
  const waits = hint !== undefined && state !== 'ready' && !loading
  /** The newest messages are missing. */
  const isBehind = state === 'failed'

  const [newest] = messages
  /** The messages that there were when the user went up. */
  const [seen, setSeen] = useState<ImMessageRecord[]>()
  const hasNews = seen !== undefined && !seen.some(({flowId}) => flowId === newest?.flowId)

  const ask = () => void history.more()

  const toNewest = () => list.current?.scrollToOffset({offset: 0, animated: false})
  useImperativeHandle(ref, () => ({toNewest}), [])

  // Whoever is at the newest message stays there. Whoever has just written something wants to see it, wherever he was.
  const follow = useEffectEvent(() => {
    if (newest && (seen === undefined || newest.sending)) toNewest()
  })
  useEffect(() => follow(), [newest?.flowId])

  const hasNewest = useInSight() && seen === undefined
  const see = useEffectEvent(() => chat.see(dialog))
  useEffect(() => (hasNewest ? see() : undefined), [hasNewest])

  function scrolled({
    nativeEvent: {contentOffset, contentSize, layoutMeasurement},
  }: NativeSyntheticEvent<NativeScrollEvent>): void {
    const isUp = contentOffset.y > near
    if (isUp !== (seen !== undefined)) setSeen(isUp ? messages : undefined)
    const before = contentSize.height - layoutMeasurement.height - contentOffset.y
    if (waits && contentOffset.y > 0 && before < 0.03 * layoutMeasurement.height) ask()
  }

  const heights = useRef({list: 0, content: 0})
  const finger = useRef(0)
  const pulled = ({nativeEvent}: GestureResponderEvent): number => nativeEvent.pageY - finger.current
  const isShort = () => heights.current.content < heights.current.list + 1

  return (
    <View
      style={[styles.frame, waits && styles.pullable]}
      onStartShouldSetResponderCapture={({nativeEvent}) => {
        finger.current = nativeEvent.pageY
        return false
      }}
      onMoveShouldSetResponderCapture={event => !ended && isShort() && pulled(event) > 10}
      onResponderRelease={event => {
        // A list that doesn't scroll never comes to its end.
        if (pulled(event) > farEnough) ask()
      }}>
      <List
        ref={list}
        inverted={!fromTop}
        rows={messages}
        keyOf={({flowId}) => flowId}
        draw={draw}
        style={styles.list}
        windowSize={5}
        // A page that didn't come is asked for by a tap alone: its line would report the list's end over and over. A short talk
        // reports its end as the keyboard opens, and would jump.
        onEndReached={waits || lost || isBehind ? undefined : () => isShort() || ask()}
        onEndReachedThreshold={1}
        maintainVisibleContentPosition={{minIndexForVisible: 0, autoscrollToTopThreshold: near}}
        // A short talk begins at the top of the screen.
        contentContainerStyle={fromTop ? styles.fromTop : styles.few}
        onTouchStart={onTouch}
        onScroll={scrolled}
        onLayout={({nativeEvent}) => (heights.current.list = nativeEvent.layout.height)}
        onContentSizeChange={(_width, height) => (heights.current.content = height)}
        ListHeaderComponent={isBehind ? <AskAgain onPress={ask} /> : undefined}
        ListFooterComponent={<OldEnd history={history} hint={waits ? hint : undefined} endText={endText} />}
      />
      {hasNews && <News fromTop={fromTop} onPress={toNewest} />}
    </View>
  )
}

/** What stands beside the oldest message: how it goes on from there. */
function OldEnd({history, hint, endText}: Pick<Props, 'hint' | 'endText'> & {history: Pager}) {
  const {loading, refreshing, ended, lost} = usePager(history)
  const ask = () => void history.more()
  if (loading && !refreshing) {
    return (
      <View style={styles.loading}>
        <Busy small late text="数据加载中" />
      </View>
    )
  }
  if (hint) {
    return (
      <Word hitSlop={10} style={[styles.note, styles.end]} onPress={ask}>
        {hint}
      </Word>
    )
  }
  if (lost) return <AskAgain onPress={ask} />
  return ended && endText ? <Text style={[styles.note, styles.end]}>{endText}</Text> : null
}

/** Leads to the newest message from further up. */
function News({fromTop, onPress}: {fromTop?: boolean; onPress: () => void}) {
  const {look} = useRoom()
  return (
    <Pressable hitSlop={8} touch="row" style={[styles.news, fromTop ? styles.above : styles.below]} onPress={onPress}>
      <Text style={[styles.newsText, {color: look.accent}]}>新消息</Text>
      <Image source={ChatImages.Common.downGray} tintColor={look.accent} style={[styles.arrow, fromTop && styles.up]} />
    </Pressable>
  )
}

/** Within this distance of the newest message it counts as in sight. */
const near = 50
const farEnough = 60
const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  frame: {flex: 1},
  // On a ground of its own a browser scrolls the list without drawing it anew.
  list: {backgroundColor: colours.screen},
  // A browser would begin to mark the texts.
  pullable: {userSelect: 'none'} as object,
  fromTop: {paddingVertical: scaleSize(10)},
  few: {flexGrow: 1, justifyContent: 'flex-end', paddingVertical: scaleSize(10)},
  loading: {height: scaleSize(60), flexDirection: 'row', alignItems: 'center', justifyContent: 'center'},
  note: {fontSize: scaleSize(13), color: colours.content},
  end: {paddingVertical: scaleSize(12), textAlign: 'center'},
  news: {
    position: 'absolute',
    right: scaleSize(12),
    flexDirection: 'row',
    alignItems: 'center',
    gap: scaleSize(6),
    paddingHorizontal: scaleSize(14),
    paddingVertical: scaleSize(8),
    borderRadius: scaleSize(20),
    backgroundColor: colours.white,
    boxShadow: `0 2px 10px ${faded(colours.black, 0.12)}`,
  },
  above: {top: scaleSize(12)},
  below: {bottom: scaleSize(12)},
  newsText: {fontSize: scaleSize(14)},
  arrow: {width: scaleSize(10), height: scaleSize(10)},
  up: {transform: [{rotate: '180deg'}]},
})
