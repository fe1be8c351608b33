import {useState} from 'react'
import {StyleSheet} from 'react-native'
import {useLeave} from '../../hostpage/hooks'
import {useOnce} from '../../tasks/useOnce'
import {colours} from '../../ui/colours'
import {AboveKeyboard} from '../../ui/keyboard'
import {useOverlays} from '../../ui/overlays/overlays'
import {GroupNavBar} from '../Components/GroupNavBar'
import type {Group, Member} from '../group'
import {useChange, useGroup, useGroupPage} from '../page'
import {mostAdmins, whom} from '../rights'
import {GroupMemberSortList} from './GroupMemberSortList'
import {asListRows, stillIn, toggled, without} from './members'

export function SelectManager() {
  const page = useGroupPage()
  const group = useGroup(page)
  const leave = useLeave()
  const {toast} = useOverlays()
  const change = useChange(page)
  const [ticked, setTicked] = useState<readonly Member[]>([])
  const members = group ? whom(group, page.launch.userId, 'appoint') : []
  const chosen = stillIn(members, ticked)

  const [appoint] = useOnce(async () => {
    if (!group || chosen.length === 0) return toast('请选择管理员')
    if (group.adminList.length + chosen.length > mostAdmins) return toast('管理员数已超过最大数量')
    const {userName} = page.launch
    const groupMembers = asListRows(members, chosen)
    const appointed = page.api.deleteOrAddAdmin({groupId: group.teamId, groupMembers, admin: 1, userName})
    const isAppointed = ({adminList}: Group) => without(chosen, adminList).length === 0
    const changes = ({adminList}: Group) => ({adminList: [...without(adminList, chosen), ...chosen]})
    if (await change(appointed, isAppointed, changes)) leave()
  })

  return (
    <AboveKeyboard style={styles.screen}>
      <GroupNavBar title="选择管理员" rightText="确定" handleRightBtn={appoint} />
      <GroupMemberSortList members={members} chosen={chosen} onPress={member => setTicked(now => toggled(now, member))} />
    </AboveKeyboard>
  )
}

const styles = StyleSheet.create({screen: {flex: 1, backgroundColor: colours.screen}})
