import {useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {useAnswer} from '../../http/useAnswer'
import {recordOf, recordsOf, textOf, wordOf} from '../../text/json'
import {Blank} from '../../ui/Blank'
import {colours} from '../../ui/colours'
import {List} from '../../ui/lists/List'
import {Segments} from '../../ui/Segments'
import {GroupNavBar} from '../Components/GroupNavBar'
import {GroupMemberSortItem} from '../Members/GroupMemberSortItem'
import {useGroupParams} from '../navigation'
import {useGroupPage} from '../page'
import {noticesKey} from './notices'

type Reader = {userId: string; userName: string}

const readersIn = (list: unknown): Reader[] =>
  recordsOf(list).map(({userId, userName}) => ({userId: wordOf(userId), userName: textOf(userName)}))

/** Who has read a notice, and who hasn't. */
export function GroupNoticeDetailList() {
  const page = useGroupPage()
  const {afficheId} = useGroupParams<'GroupNoticeDetailList'>()
  const [index, setIndex] = useState(0)
  const {data, error, isPending, refetch} = useAnswer(noticesKey(page, 'readers', afficheId), () =>
    page.api.getGroupNoticeRead(afficheId),
  )
  const told = recordOf(data)
  const [unread, read] = [readersIn(told.unread), readersIn(told.read)]

  return (
    <View style={styles.screen}>
      <GroupNavBar title="公告列表" />
      {isPending ? (
        <Blank waits />
      ) : data === undefined ? (
        <Blank failed={error} again={() => void refetch()} />
      ) : (
        <Segments
          index={index}
          onChange={setIndex}
          segments={[
            {title: `未读(${unread.length})`, page: <Readers people={unread} />},
            {title: `已读(${read.length})`, page: <Readers people={read} />},
          ]}
        />
      )}
    </View>
  )
}

const Readers = ({people}: {people: Reader[]}) => (
  <List
    rows={people}
    keyOf={({userId}, place) => `${place} ${userId}`}
    draw={reader => <GroupMemberSortItem member={reader} />}
    ListEmptyComponent={<Blank text="暂无数据" />}
  />
)

const styles = StyleSheet.create({screen: {flex: 1, backgroundColor: colours.screen}})
