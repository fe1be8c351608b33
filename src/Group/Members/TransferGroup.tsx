import {StyleSheet} from 'react-native'
import {useLeave} from '../../hostpage/hooks'
import {useOnce} from '../../tasks/useOnce'
import {colours} from '../../ui/colours'
import {AboveKeyboard} from '../../ui/keyboard'
import {useConfirm} from '../../ui/overlays/drawers'
import {useOverlays} from '../../ui/overlays/overlays'
import {GroupNavBar} from '../Components/GroupNavBar'
import type {Group, Member} from '../group'
import {useChange, useGroup, useGroupPage} from '../page'
import {whom} from '../rights'
import {GroupMemberSortList} from './GroupMemberSortList'
import {namesakesIn, without} from './members'

export function TransferGroup() {
  const page = useGroupPage()
  const group = useGroup(page)
  const leave = useLeave()
  const confirm = useConfirm()
  const {toast} = useOverlays()
  const change = useChange(page)

  const members = group ? whom(group, page.launch.userId, 'handOver') : []
  const workplaceOf = namesakesIn(members)

  const [handOver] = useOnce(async (member: Member) => {
    const named = [member.userName, workplaceOf(member)].filter(Boolean).join(' ')
    if (!group || !(await confirm(named, '确定', '确定将群转让给'))) return
    const handedOver = page.api.transferOwner({
      teamId: group.teamId,
      newOwner: member.userId,
      newOwnerName: member.userName,
      userName: page.launch.userName,
    })
    const isHandedOver = ({owner}: Group) => owner === member.userId
    const changes = ({adminList}: Group) => ({owner: member.userId, adminList: without(adminList, [member])})
    if (!(await change(handedOver, isHandedOver, changes))) return
    toast('转让成功')
    // Only the server knows what the former owner is now.
    void page.load()
    leave()
  })

  return (
    <AboveKeyboard style={styles.screen}>
      <GroupNavBar title="选择群主" leftDescribe="群管理员" />
      <GroupMemberSortList members={members} onPress={handOver} />
    </AboveKeyboard>
  )
}

const styles = StyleSheet.create({screen: {flex: 1, backgroundColor: colours.screen}})
