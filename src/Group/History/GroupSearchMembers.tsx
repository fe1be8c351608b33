import {useState} from 'react'
import {StyleSheet} from 'react-native'
import {SearchBox} from '../../office/SearchBox'
import {Blank} from '../../ui/Blank'
import {colours} from '../../ui/colours'
import {AboveKeyboard} from '../../ui/keyboard'
import {List} from '../../ui/lists/List'
import {phoneDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {GroupNavBar} from '../Components/GroupNavBar'
import {named, type Member} from '../group'
import {GroupMemberSortItem} from '../Members/GroupMemberSortItem'
import {findMembers, namesakesIn} from '../Members/members'
import {useGroupNavigation} from '../navigation'
import {useGroup, useGroupPage} from '../page'

/** Whose messages are wanted. */
export function GroupSearchMembers() {
  const group = useGroup(useGroupPage())
  const navigation = useGroupNavigation()
  const [word, setWord] = useState('')
  const found = findMembers(named(group?.groupMemberList ?? []), word)
  const workplaceOf = namesakesIn(found)

  function open({userId, userName}: Member) {
    setWord('')
    navigation.navigate('GroupSerachMembersResult', {userId, userName})
  }

  return (
    <AboveKeyboard style={styles.screen}>
      <GroupNavBar title="按群成员查找" />
      <SearchBox text={word} change={setWord} placeholder="搜索" style={styles.search} />
      {word !== '' && found.length > 0 && (
        <Text style={styles.count}>
          共搜索 <Text style={styles.number}>{found.length}</Text> 条联系人结果
        </Text>
      )}
      <List
        rows={found}
        answers={word}
        keyOf={({userId}) => userId}
        draw={member => <GroupMemberSortItem member={member} label={workplaceOf(member)} onPress={() => open(member)} />}
        ListEmptyComponent={<Blank small text="暂无搜索结果" />}
      />
    </AboveKeyboard>
  )
}

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  screen: {flex: 1, backgroundColor: colours.screen},
  search: {marginHorizontal: scaleSize(12), marginVertical: scaleSize(8)},
  count: {paddingHorizontal: scaleSize(16), paddingBottom: scaleSize(8), fontSize: scaleSize(13), color: colours.content},
  number: {color: colours.main},
})
