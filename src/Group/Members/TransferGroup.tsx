import {StyleSheet} from 'react-native'
import {useLeave} from '../../hostpage/hooks'
import {useOnce} from '../../tasks/useOnce'
import {colours} from '../../ui/colours'
import {AboveKeyboard} from '../../ui/keyboard'
import {useConfirm} from '../../ui/overlays/drawers'
import {useOverlays} from '../../ui/overlays/overlays'
import {useWaiting} from '../../ui/overlays/waiting'
import {GroupNavBar} from '../Components/GroupNavBar'
import type {Member} from '../group'
import {useGroup, useGroupPage} from '../page'
import {whom} from '../rights'
import {GroupMemberSortList} from './GroupMemberSortList'
import {without} from './members'

export function TransferGroup() {
  const page = useGroupPage()
  const group = useGroup(page)
  const leave = useLeave()
  const confirm = useConfirm()
  const {toast} = useOverlays()
  const waitFor = useWaiting()

  const [handOver] = useOnce(async (member: Member) => {
    if (!group || !(await confirm(member.userName, '确定', '确定将群转让给'))) return
    const handedOver = page.api.transferOwner({
      teamId: group.teamId,
      newOwner: member.userId,
      newOwnerName: member.userName,
      userName: page.launch.userName,
    })
    const {done, message} = await waitFor(page.settled(handedOver, ({owner}) => owner === member.userId))
    if (!done) return toast(message)
    toast('转让成功')
    page.accept(({adminList}) => ({owner: member.userId, adminList: without(adminList, [member])}))
    // Only the server knows what the former owner is now.
    void page.load()
    leave()
  })

  return (
    <AboveKeyboard style={styles.screen}>
      <GroupNavBar title="选择群主" leftDescribe="群管理员" />
      <GroupMemberSortList members={group ? whom(group, page.launch.userId, 'handOver') : []} onPress={handOver} />
    </AboveKeyboard>
  )
}

const styles = StyleSheet.create({screen: {flex: 1, backgroundColor: colours.screen}})
