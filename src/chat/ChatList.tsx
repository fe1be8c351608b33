import {useEffect, useRef, type ReactElement} from 'react'
import {FlatList, StyleSheet, View} from 'react-native'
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
  /** a finger has come down on the list */
  onTouch?: () => void
}

/** The messages of a dialog: the newest at the bottom, older ones page by page as one goes up. */
export function ChatList({messages, history, draw, endText, onTouch}: Props) {
  const list = useRef<FlatList<ImMessageRecord>>(null)
  const {loading, ended} = usePager(history)

  // Whoever has just written something wants to see it, wherever he was.
  const [newest] = messages
  const written = newest?.sending && newest.flowId
  useEffect(() => {
    if (written) list.current?.scrollToOffset({offset: 0, animated: false})
  }, [written])

  return (
    <FlatList
      ref={list}
      inverted
      data={messages}
      keyExtractor={({flowId}) => flowId}
      renderItem={({item}) => draw(item)}
      onEndReached={() => void history.more()}
      onEndReachedThreshold={1}
      initialNumToRender={12}
      maxToRenderPerBatch={8}
      windowSize={5}
      maintainVisibleContentPosition={{minIndexForVisible: 0, autoscrollToTopThreshold: 50}}
      // A short talk begins at the top of the screen.
      contentContainerStyle={styles.few}
      keyboardShouldPersistTaps="handled"
      onTouchStart={onTouch}
      showsVerticalScrollIndicator={false}
      ListFooterComponent={
        loading ? (
          <View style={styles.loading}>
            <Busy small late />
            <Text style={styles.note}>数据加载中</Text>
          </View>
        ) : ended && endText ? (
          <Text style={[styles.note, styles.end]}>{endText}</Text>
        ) : undefined
      }
    />
  )
}

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  few: {flexGrow: 1, justifyContent: 'flex-end', paddingVertical: scaleSize(10)},
  loading: {height: scaleSize(60), flexDirection: 'row', alignItems: 'center', justifyContent: 'center'},
  note: {fontSize: scaleSize(13), color: '#959BA6'},
  end: {paddingVertical: scaleSize(12), textAlign: 'center'},
})
