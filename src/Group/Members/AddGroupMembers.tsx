import {useState} from 'react'
import {Image, StyleSheet, View} from 'react-native'
import {useStore} from 'zustand'
import {useBack, useLeave} from '../../hostpage/hooks'
import {useDirectory, type Level} from '../../people/directory'
import {TickMark} from '../../people/PeopleList'
import {useAllTick, type Picker} from '../../people/picker'
import {friends} from '../../people/services'
import {LevelView, PathBar, StartView, useLevel} from '../../people/views'
import {useOnce} from '../../tasks/useOnce'
import {colours} from '../../ui/colours'
import {useOverlays} from '../../ui/overlays/overlays'
import {useCover} from '../../ui/overlays/waiting'
import {Pressable} from '../../ui/Press'
import {phoneDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {GroupImages} from '../assets/images'
import {GroupNavBar} from '../Components/GroupNavBar'
import {types, type Group} from '../group'
import {useGroupNavigation} from '../navigation'
import {useGroup, useGroupPage, type GroupPage} from '../page'
import {GroupAddMemberConfirmBar} from './GroupAddMemberConfirmBar'
import {addMembers, pickNewMembers} from './joining'

/** Where people and whole departments are chosen to join a group, or one that is still being made. */
export function AddGroupMembers() {
  const page = useGroupPage()
  const group = useGroup(page)
  return group ? <Choice page={page} group={group} /> : null
}

function Choice({page, group}: {page: GroupPage; group: Group}) {
  const navigation = useGroupNavigation()
  const submit = useSubmit(page, group, useLeave())
  const [picker] = useState(() => pickNewMembers(page, group))
  const {path} = useStore(picker.place)
  const level = path.at(-1)
  const go = (to: readonly Level[]) => picker.place.setState({path: to})
  const open = (below: Level) => go([...path, below])
  useBack(way => way === 'control' || !picker.stepBack())
  // Colleagues alone may join other groups, and those are found by company.
  const isOpen = group.groupType === types.open
  const frequent = isOpen || !group.teamId

  const search = (
    <Pressable
      accessibilityRole="search"
      accessibilityLabel="搜索"
      style={styles.search}
      onPress={() => navigation.navigate('SearchToAddMember', {picker})}>
      <Image source={GroupImages.Common.search} style={styles.icon} />
      <Text style={styles.hint}>搜索</Text>
    </Pressable>
  )

  return (
    <View style={styles.screen}>
      <GroupNavBar title="添加群成员" leftDescribe="管理群" rightButton="确定" handleRightBtn={() => submit(picker)} />
      {level ? (
        <>
          <PathBar from="组织架构" path={path} go={go} />
          <LevelView
            key={level.companyId + level.departmentId}
            picker={picker}
            level={level}
            open={open}
            nothing="暂无部门,暂无人员"
          />
        </>
      ) : (
        <StartView picker={picker} open={open} header={search} first={isOpen ? [friends] : []} frequent={frequent} />
      )}
      <GroupAddMemberConfirmBar picker={picker}>
        <CheckAll picker={picker} level={level} frequent={frequent} />
      </GroupAddMemberConfirmBar>
    </View>
  )
}

/** Adds those who are chosen, and then leaves. */
export function useSubmit(page: GroupPage, group: Group, leave: () => void): (picker: Picker) => void {
  const cover = useCover()
  const {toast} = useOverlays()
  const [submit] = useOnce(async (picker: Picker) => {
    if (picker.store.getState().chosen.length === 0) return toast('请选择添加群成员')
    const outcome = await cover(addMembers(page, group, picker))
    if (outcome?.message) toast(outcome.message)
    if (outcome?.done) leave()
  })
  return submit
}

const top: Level = {companyId: '', departmentId: '', name: ''}

/** Ticks all that is on screen. */
function CheckAll({picker, level, frequent}: {picker: Picker; level?: Level; frequent: boolean}) {
  const contacts = useDirectory(picker.directory, 'frequent', [], {asks: frequent && !level})
  const {shown} = useLevel(picker, level ?? top, level !== undefined)
  const rows = level ? shown : {departments: [], people: (frequent && contacts.data) || []}
  const tick = useAllTick(picker, level ?? top, rows)
  const nothing = picker.chooseable(rows).length === 0
  return (
    <Pressable
      accessibilityRole="checkbox"
      accessibilityState={{checked: !nothing && tick !== 'off'}}
      disabled={nothing || tick === 'barred'}
      hitSlop={8}
      style={[styles.all, nothing && styles.locked]}
      onPress={() => void picker.tapAll(level ?? top, rows, tick)}>
      <TickMark tick={nothing ? 'off' : tick} />
      <Text style={styles.allText}>全选</Text>
    </Pressable>
  )
}

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  screen: {flex: 1, backgroundColor: colours.screen},
  search: {
    height: scaleSize(36),
    flexDirection: 'row',
    alignItems: 'center',
    marginHorizontal: scaleSize(12),
    marginVertical: scaleSize(8),
    paddingHorizontal: scaleSize(12),
    borderRadius: scaleSize(18),
    backgroundColor: colours.white,
  },
  icon: {width: scaleSize(18), height: scaleSize(18), marginRight: scaleSize(6)},
  hint: {fontSize: scaleSize(14), color: colours.tips},
  all: {flexDirection: 'row', alignItems: 'center', gap: scaleSize(6)},
  locked: {opacity: 0.35},
  allText: {fontSize: scaleSize(15), color: colours.title},
})
