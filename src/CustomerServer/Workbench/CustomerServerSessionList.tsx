import {useState, type ReactElement} from 'react'
import {FlatList, StyleSheet} from 'react-native'
import {DialogRow, rowTime} from '../../chat/DialogRow'
import {waitedTooLong} from '../../chat/dialogs'
import type {ImSessionRecord} from '../../chat/records'
import {phoneDesign} from '../../ui/scale'
import {createOpenRow, SwipeRow} from '../../ui/SwipeRow'

const silent = 4

type Act = (dialog: ImSessionRecord) => unknown
type Props = {
  rows: ImSessionRecord[]
  empty: ReactElement
  onOpen: Act
  /** both can be done where a conversation is open */
  onTransfer?: Act
  onEnd?: Act
}

/** Conversations, each swiped to the left for what can be done with it. */
export function CustomerServerSessionList({rows, empty, onOpen, onTransfer, onEnd}: Props) {
  const [openRow] = useState(createOpenRow)

  function draw(dialog: ImSessionRecord): ReactElement {
    const {toPositionName, channelName, state} = dialog
    const row = (
      <DialogRow
        photo={dialog.favatar}
        gender={dialog.fgender}
        name={dialog.fname}
        transferred={dialog.transferFlag === 1}
        tags={[{text: toPositionName}, {text: channelName, filled: true}]}
        warns={state === waitedTooLong}
        silent={state === silent}
        time={rowTime([dialog.msgTime, dialog.sessionStartTime])}
        content={dialog.content}
        unread={dialog.unreadCount}
        onPress={() => onOpen(dialog)}
      />
    )
    if (!onTransfer || !onEnd) return row
    const actions = [
      {label: '转交', colour: '#3770EB', act: () => onTransfer(dialog)},
      {label: '结束会话', colour: '#F36550', act: () => onEnd(dialog)},
    ]
    return <SwipeRow list={openRow} actions={actions}>{row}</SwipeRow>
  }

  return (
    <FlatList
      data={rows}
      keyExtractor={({sid, fid}) => `${sid} ${fid}`}
      renderItem={({item}) => draw(item)}
      ListEmptyComponent={empty}
      contentContainerStyle={rows.length === 0 && styles.empty}
      onScrollBeginDrag={openRow.close}
      showsVerticalScrollIndicator={false}
    />
  )
}

const styles = StyleSheet.create({empty: {paddingTop: phoneDesign.scaleSize(96)}})
