import type {ReactNode} from 'react'
import {ScrollView, StyleSheet} from 'react-native'
import {openOnHost} from '../../hostpage/openOnHost'
import {PersonTile} from '../../people/PersonTile'
import {icons} from '../../ui/icons'
import {useConfirm} from '../../ui/overlays/drawers'
import {useOverlays} from '../../ui/overlays/overlays'
import {Card, Row} from '../../ui/Row'
import {phoneDesign} from '../../ui/scale'
import {DeedTile, TilesCard} from '../../ui/Tiles'
import {TouchSwitch} from '../../ui/TouchSwitch'
import {useReportNavigation} from '../navigation'
import {usePickPeople} from '../pickPeople'
import type {Id} from '../records'
import {useTold} from './events'
import {useOwnRules, useQuickRules} from './ReportQuickReferModal'
import {
  administratorsOf,
  badgeOf,
  withAdministrators,
  without,
  withPeople,
  withQuickRules,
  withRules,
  type Role,
  type Team,
} from './teams'

type Props = {
  team: Team
  change: (next: (team: Team) => Team) => void
  role: Role
  /** nothing as long as the team has yet to be made */
  teamId?: Id
  /** the row with its name */
  name: ReactNode
  /** further rows */
  children?: ReactNode
}

const tiles = 3
const syncTitle = '同步创建Talvren群'

/** All that can be changed about a team. What the screens that it opens hand back becomes a change too. */
export function TeamForm({team, change, role, teamId, name, children}: Props) {
  const navigation = useReportNavigation()
  const {toast} = useOverlays()
  const confirm = useConfirm()
  const pickPeople = usePickPeople()
  const pickRules = useQuickRules()
  const {members, rules, syncsChat, record} = team
  const mayChange = role !== 'member'
  const quickRules = useOwnRules().data ?? []

  useTold('EventUpdateStaffPerson', ({staffList}) => staffList.length > 0 && change(now => without(now, staffList)))
  // Whoever has handed the team over runs it no longer. The server says so only where he has changed something since.
  useTold('EventUpdateSelectAdminList', ({before, selectAdminList}) => {
    if (mayChange || selectAdminList !== before) change(now => withAdministrators(now, before, selectAdminList))
  })
  useTold('EventUpdateRuleType', ({before, taskList}) => change(now => withRules(now, before, taskList)))

  async function addPeople() {
    const people = await pickPeople({given: members})
    if (people) change(now => withPeople(now, members, people))
  }
  async function addRules() {
    const ticked = await pickRules()
    if (ticked) change(now => withQuickRules(now, ticked))
  }
  async function syncChat() {
    // Only a team that has yet to be made can do without its chat again.
    if (!mayChange || (syncsChat && teamId !== undefined)) return
    if (!syncsChat && !(await confirm('如果是部门团队并且存在部门群，则会自动绑定部门群', '确定', '创建群聊提醒'))) return
    change(now => ({...now, syncsChat: !syncsChat}))
  }
  function manage() {
    if (members.length === 0) toast('请选择汇报人员！')
    else navigation.navigate('TeamManagements', {teamId, teamPersonList: members, administrators: administratorsOf(team)})
  }
  const openMembers = (popTitle: '团队人员' | '批量删除') => () =>
    navigation.navigate('TeamStaffModal', {popTitle, teamPersonList: members})

  const count = rules.length > 0 || teamId !== undefined ? `${rules.length}条规则` : '未设置'
  return (
    <ScrollView contentContainerStyle={styles.form} keyboardShouldPersistTaps="handled">
      <Card>{name}</Card>
      <TilesCard title="团队成员" count={members.length} open={openMembers('团队人员')}>
        {members.slice(0, tiles).map(member => (
          <PersonTile key={member.memberId} person={member} badge={badgeOf(member)} />
        ))}
        {mayChange && <DeedTile name="添加" picture={icons.addPerson} onPress={addPeople} />}
        {mayChange && <DeedTile name="删除" picture={icons.removePerson} onPress={openMembers('批量删除')} />}
      </TilesCard>
      <Card>
        <Row title="团队类型" value="内部团队" note="团队成员均来自企业内部，已为你选择内部团队" />
        {role === 'leader' && <Row title="团队管理" onPress={manage} />}
        {record.syncIm === 1 ? (
          <Row
            title={syncTitle}
            value={record.imTeamName}
            onPress={() => openOnHost('VrnReportModule', 'callEnterGroupChat', String(teamId))}
          />
        ) : (
          <Row title={syncTitle} right={<TouchSwitch label={syncTitle} value={syncsChat} onValueChange={syncChat} />} />
        )}
      </Card>
      <Card>
        <Row
          title="汇报规则"
          value={count}
          onPress={() => navigation.navigate('TeamReportRule', {teamId, role, areadyTaskList: rules, teamPersonList: members})}
        />
        {mayChange && <Row title="快捷引用" value={`${quickRules.length}条`} onPress={addRules} />}
        {children}
      </Card>
    </ScrollView>
  )
}

const styles = StyleSheet.create({form: {paddingBottom: phoneDesign.scaleSize(24)}})
