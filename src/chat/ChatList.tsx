import {useEffect, useRef, type ReactElement} from 'react'
import {FlatList, Pressable, StyleSheet, View} from 'react-native'
import {Busy} from '../ui/Busy'
import {usePager, type Pager} from '../ui/pager'
import {phoneDesign} from '../ui/scale'
import {Text} from '../ui/Text'
import type {ImMessageRecord} from './records'

type Props = {
  /** newest first */
  messages: ImMessageRecord[]
  history: Pager
  draw: (message: ImMessageRecord) => ReactElement
  /** the last line above the oldest message, once there are no older ones */
  endText?: string
  /** stands there before history was asked for: then a pull or a tap asks, and nothing comes by itself */
  hint?: string
  /** the newest message stands on top */
  fromTop?: boolean
  /** a finger has come down on the list */
  onTouch?: () => void
}

/** The messages of a dialog: the newest at the bottom, older ones page by page as one goes up. */
export function ChatList({messages, history, draw, endText, hint, fromTop, onTouch}: Props) {
  const list = useRef<FlatList<ImMessageRecord>>(null)
  const {state, loading, ended, more, lost} = usePager(history)
  const waits = hint !== undefined && state !== 'ready' && !loading
  const failed = state !== 'waiting' && !ended && !more
  const start = () => {
    if (waits) void history.first()
  }
  const pulled = useRef(0)

  // Whoever has just written something wants to see it, wherever he was.
  const [newest] = messages
  const written = newest?.sending && newest.flowId
  useEffect(() => {
    if (written) list.current?.scrollToOffset({offset: 0, animated: false})
  }, [written])

  return (
    <FlatList
      ref={list}
      inverted={!fromTop}
      data={messages}
      keyExtractor={({flowId}) => flowId}
      renderItem={({item}) => draw(item)}
      onEndReached={waits ? undefined : () => void history.more()}
      onEndReachedThreshold={1}
      initialNumToRender={12}
      maxToRenderPerBatch={8}
      windowSize={5}
      maintainVisibleContentPosition={{minIndexForVisible: 0, autoscrollToTopThreshold: 50}}
      // A short talk begins at the top of the screen.
      contentContainerStyle={fromTop ? styles.fromTop : styles.few}
      keyboardShouldPersistTaps="handled"
      onTouchStart={({nativeEvent}) => {
        pulled.current = nativeEvent.pageY
        onTouch?.()
      }}
      onTouchEnd={({nativeEvent}) => {
        if (nativeEvent.pageY - pulled.current > farEnough) start()
      }}
      showsVerticalScrollIndicator={false}
      ListFooterComponent={
        loading ? (
          <View style={styles.loading}>
            <Busy small late />
            <Text style={styles.note}>数据加载中</Text>
          </View>
        ) : waits ? (
          <Pressable accessibilityRole="button" hitSlop={10} onPress={start}>
            <Text style={[styles.note, styles.end]}>{hint}</Text>
          </Pressable>
        ) : failed ? (
          <Pressable accessibilityRole="button" hitSlop={10} onPress={() => void (lost ? history.more() : history.first())}>
            <Text style={[styles.note, styles.end]}>加载失败，点击重试</Text>
          </Pressable>
        ) : ended && endText ? (
          <Text style={[styles.note, styles.end]}>{endText}</Text>
        ) : undefined
      }
    />
  )
}

const farEnough = 60
const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  fromTop: {paddingVertical: scaleSize(10)},
  few: {flexGrow: 1, justifyContent: 'flex-end', paddingVertical: scaleSize(10)},
  loading: {height: scaleSize(60), flexDirection: 'row', alignItems: 'center', justifyContent: 'center'},
  note: {fontSize: scaleSize(13), color: '#959BA6'},
  end: {paddingVertical: scaleSize(12), textAlign: 'center'},
})
