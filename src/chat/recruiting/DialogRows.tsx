import type {ReactElement} from 'react'
import {StyleSheet} from 'react-native'
import {Blank} from '../../ui/Blank'
import {colours} from '../../ui/colours'
import {List} from '../../ui/lists/List'
import {closeOpenRow} from '../../ui/lists/openRow'
import {SwipeRow} from '../../ui/lists/SwipeRow'
import {Text} from '../../ui/Text'
import {ChatImages} from '../images'
import {NotLoaded} from '../parts/NotLoaded'
import type {ImSessionRecord} from '../records'
import {useChat} from '../room'

type Props = {
  rows: ImSessionRecord[]
  /** in place of rows, where that isn't up to the chat's own list */
  blank?: ReactElement
  draw: (dialog: ImSessionRecord) => ReactElement
  hide: (dialog: ImSessionRecord) => void
}

export const NoDialogs = ({text = '暂无会话'}: {text?: string}) => <Blank picture={ChatImages.EmptyState.hrmunnews} text={text} />

/** Dialogs of recruiting, each swiped to the left to be taken out of the list. */
export function DialogRows({rows, blank, draw, hide}: Props) {
  const list = useChat(now => now.list)
  const none = {waiting: <Blank waits />, lost: <NotLoaded />, known: <NoDialogs />}[list]
  return (
    <List
      rows={rows}
      keyOf={({sid}) => String(sid)}
      draw={item => <SwipeRow actions={[{label: '删除', colour: colours.remove, act: () => hide(item)}]}>{draw(item)}</SwipeRow>}
      ListEmptyComponent={blank ?? none}
      ListFooterComponent={rows.length > 0 ? <Text style={styles.note}>只显示最近30天的联系人</Text> : undefined}
      onScrollBeginDrag={closeOpenRow}
      initialNumToRender={7}
    />
  )
}

const styles = StyleSheet.create({
  note: {lineHeight: 50, textAlign: 'center', fontSize: 12, color: colours.remark},
})
