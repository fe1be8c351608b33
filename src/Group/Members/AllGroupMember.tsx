import {StyleSheet} from 'react-native'
import {openOnHost} from '../../hostpage/openOnHost'
import {colours} from '../../ui/colours'
import {AboveKeyboard} from '../../ui/keyboard'
import {GroupNavBar} from '../Components/GroupNavBar'
import {useGroup, useGroupPage} from '../page'
import {GroupMemberSortList} from './GroupMemberSortList'

export function AllGroupMember() {
  const group = useGroup(useGroupPage())
  return (
    <AboveKeyboard style={styles.screen}>
      <GroupNavBar title={`群组成员(${group?.memberNum ?? 0})`} leftDescribe="群设置" />
      <GroupMemberSortList
        members={group?.groupMemberList ?? []}
        group={group}
        onPress={({userId}) => openOnHost('ToastExample', 'goToUserInfo', userId)}
      />
    </AboveKeyboard>
  )
}

const styles = StyleSheet.create({screen: {flex: 1, backgroundColor: colours.screen}})
