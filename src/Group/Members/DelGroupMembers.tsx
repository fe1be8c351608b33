import {useState} from 'react'
import {StyleSheet} from 'react-native'
import {showToast} from '../../device/showToast'
import {useLeave} from '../../hostpage/hooks'
import {useOnce} from '../../tasks/useOnce'
import {colours} from '../../ui/colours'
import {AboveKeyboard} from '../../ui/keyboard'
import {useConfirm} from '../../ui/overlays/drawers'
import {useOverlays} from '../../ui/overlays/overlays'
import {useCover} from '../../ui/overlays/waiting'
import {GroupNavBar} from '../Components/GroupNavBar'
import type {Member} from '../group'
import {useGroup, useGroupPage} from '../page'
import {whom} from '../rights'
import {GroupMemberSortList} from './GroupMemberSortList'
import {GroupSelectedMembersBar} from './GroupSelectedMembersBar'
import {removeMembers} from './joining'
import {stillIn, toggled} from './members'

export function DelGroupMembers() {
  const page = useGroupPage()
  const group = useGroup(page)
  const leave = useLeave()
  const confirm = useConfirm()
  const cover = useCover()
  const {toast} = useOverlays()
  const [ticked, setTicked] = useState<readonly Member[]>([])
  const members = group ? whom(group, page.launch.userId, 'remove') : []
  const chosen = stillIn(members, ticked)
  const toggle = (member: Member) => setTicked(now => toggled(now, member))

  const [remove] = useOnce(async () => {
    if (!group || chosen.length === 0) return toast('请选择删除群成员')
    if (!(await confirm('是否删除群成员'))) return
    const {done, message} = await cover(removeMembers(page, group, chosen))
    if (!done) return toast(message)
    if (group.teamId) toast('删除成功!')
    else showToast('删除成功')
    leave()
  })

  return (
    <AboveKeyboard style={styles.screen}>
      <GroupNavBar title="删除群成员" leftDescribe="管理群" rightButton="确定" handleRightBtn={remove} />
      <GroupMemberSortList members={members} chosen={chosen} onPress={toggle} />
      <GroupSelectedMembersBar chosen={chosen} takeOut={toggle} />
    </AboveKeyboard>
  )
}

const styles = StyleSheet.create({screen: {flex: 1, backgroundColor: colours.screen}})
