import type {ReactElement} from 'react'
import {ImMessageType as Type, type ImSessionRecord} from '../../chat/records'
import {colours} from '../../ui/colours'
import {List} from '../../ui/lists/List'
import {closeOpenRow} from '../../ui/lists/openRow'
import {SwipeRow} from '../../ui/lists/SwipeRow'
import {ServedRow} from '../ServedRow'

const labels: Record<number, string> = {[Type.RECOMMEND_TALENTS]: '[人才推荐]', [Type.RESUME_RECOMMEND]: '[简历推荐]'}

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
  function draw(dialog: ImSessionRecord): ReactElement {
    const row = (
      <ServedRow
        dialog={dialog}
        times={[dialog.msgTime, dialog.sessionStartTime]}
        content={[labels[dialog.type ?? 0], dialog.content].filter(Boolean).join(' ')}
        onPress={() => onOpen(dialog)}
      />
    )
    if (!onTransfer || !onEnd) return row
    const actions = [
      {label: '转交', colour: colours.main, act: () => onTransfer(dialog)},
      {label: '结束会话', colour: colours.remove, act: () => onEnd(dialog)},
    ]
    return <SwipeRow actions={actions}>{row}</SwipeRow>
  }

  return (
    <List
      rows={rows}
      keyOf={({sid, fid}) => `${sid} ${fid}`}
      draw={draw}
      ListEmptyComponent={empty}
      onScrollBeginDrag={closeOpenRow}
      initialNumToRender={7}
    />
  )
}
