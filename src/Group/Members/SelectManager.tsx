import {useState} from 'react'
import {StyleSheet} from 'react-native'
import {useLeave} from '../../hostpage/hooks'
import {useOnce} from '../../tasks/useOnce'
import {colours} from '../../ui/colours'
import {AboveKeyboard} from '../../ui/keyboard'
import {useOverlays} from '../../ui/overlays/overlays'
import {useWaiting} from '../../ui/overlays/waiting'
import {GroupNavBar} from '../Components/GroupNavBar'
import type {Member} from '../group'
import {useGroup, useGroupPage} from '../page'
import {mostAdmins, whom} from '../rights'
import {GroupMemberSortList} from './GroupMemberSortList'
import {asListRows, stillIn, toggled, without} from './members'

export function SelectManager() {
  const page = useGroupPage()
  const group = useGroup(page)
  const leave = useLeave()
  const {toast} = useOverlays()
  const waitFor = useWaiting()
  const [ticked, setTicked] = useState<readonly Member[]>([])
  const members = group ? whom(group, page.launch.userId, 'appoint') : []
  const chosen = stillIn(members, ticked)

  const [appoint] = useOnce(async () => {
    if (!group || chosen.length === 0) return toast('请选择管理员')
    if (group.adminList.length + chosen.length > mostAdmins) return toast('管理员数已超过最大数量')
    const {userName} = page.launch
    const groupMembers = asListRows(members, chosen)
    const appointed = page.api.deleteOrAddAdmin({groupId: group.teamId, groupMembers, admin: 1, userName})
    const {done, message} = await waitFor(page.settled(appointed, ({adminList}) => without(chosen, adminList).length === 0))
    if (!done) return toast(message)
    page.accept(({adminList}) => ({adminList: [...without(adminList, chosen), ...chosen]}))
    leave()
  })

  return (
    <AboveKeyboard style={styles.screen}>
      <GroupNavBar title="选择管理员" rightText="确定" handleRightBtn={appoint} />
      <GroupMemberSortList members={members} chosen={chosen} onPress={member => setTicked(now => toggled(now, member))} />
    </AboveKeyboard>
  )
}

const styles = StyleSheet.create({screen: {flex: 1, backgroundColor: colours.screen}})
