import {useState} from 'react'
import {Image, ScrollView, StyleSheet, View} from 'react-native'
import {useOnce} from '../../tasks/useOnce'
import {colours} from '../../ui/colours'
import {useConfirm} from '../../ui/overlays/drawers'
import {useOverlays} from '../../ui/overlays/overlays'
import {Pressable} from '../../ui/Press'
import {Card} from '../../ui/Row'
import {phoneDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {GroupImages} from '../assets/images'
import {GroupNavBar} from '../Components/GroupNavBar'
import type {Group} from '../group'
import {useGroupNavigation} from '../navigation'
import {useChange, useGroup, useGroupPage, useRights} from '../page'
import {mostAdmins} from '../rights'
import {GroupMemberSortItem} from './GroupMemberSortItem'
import {stillIn, without} from './members'

/** The administrators. The owner makes somebody one, or no longer. */
export function ManagePeople() {
  const page = useGroupPage()
  const group = useGroup(page)
  const may = useRights(page)
  const navigation = useGroupNavigation()
  const confirm = useConfirm()
  const {toast} = useOverlays()
  const change = useChange(page)
  const [chosenId, setChosenId] = useState<string>()
  const admins = group?.adminList ?? []
  const chosen = admins.find(({userId}) => userId === chosenId)
  const owner = group?.groupMemberList.find(({userId}) => userId === group.owner)
  const changes = may('dismiss')

  const [dismiss] = useOnce(async () => {
    if (!group || !chosen) return toast('请选择管理员')
    if (!(await confirm(`确定移除${chosen.userName}管理员？`))) return
    const {userName} = page.launch
    const dismissed = page.api.deleteOrAddAdmin({groupId: group.teamId, groupMembers: [chosen], admin: 0, userName})
    const isDismissed = ({adminList}: Group) => stillIn(adminList, [chosen]).length === 0
    await change(dismissed, isDismissed, ({adminList}) => ({adminList: without(adminList, [chosen])}))
  })

  return (
    <View style={styles.screen}>
      <GroupNavBar title="群管理员" leftDescribe="管理群" rightButton={changes ? '移除' : undefined} handleRightBtn={dismiss} />
      <ScrollView>
        {!changes && owner && (
          <>
            <Text style={styles.heading}>群主</Text>
            <Card style={styles.people}>
              <GroupMemberSortItem member={owner} />
            </Card>
          </>
        )}
        <Text style={styles.heading}>{changes ? `群管理员（${admins.length}/${mostAdmins}）` : '群管理员'}</Text>
        <Card style={styles.people}>
          {admins.map(member => (
            <GroupMemberSortItem
              key={member.userId}
              member={member}
              ticked={changes ? member === chosen : undefined}
              onPress={changes ? () => setChosenId(member === chosen ? undefined : member.userId) : undefined}
            />
          ))}
          {changes && (
            <Pressable touch="row" style={styles.add} onPress={() => navigation.navigate('SelectManager')}>
              <Image source={GroupImages.Group.addNum} style={styles.plus} />
              <Text style={styles.addText}>添加群管理员</Text>
            </Pressable>
          )}
        </Card>
        <Text style={styles.note}>群管理员可以拥有群管理权限</Text>
      </ScrollView>
    </View>
  )
}

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  screen: {flex: 1, backgroundColor: colours.screen},
  heading: {marginTop: scaleSize(16), marginLeft: scaleSize(20), fontSize: scaleSize(13), color: colours.content},
  people: {marginTop: scaleSize(8)},
  add: {height: 59, flexDirection: 'row', alignItems: 'center', paddingHorizontal: scaleSize(16)},
  plus: {width: scaleSize(20), height: scaleSize(20), marginRight: scaleSize(12)},
  addText: {fontSize: scaleSize(16), color: colours.main},
  note: {margin: scaleSize(20), marginTop: scaleSize(10), fontSize: scaleSize(12), color: colours.content},
})
