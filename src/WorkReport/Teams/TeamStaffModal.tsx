import {useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {useBack, useLeave} from '../../hostpage/hooks'
import {FootButton} from '../../office/FootButton'
import {TitleBar} from '../../office/TitleBar'
import {Members} from '../../people/Members'
import type {Person} from '../../people/person'
import {createPicker} from '../../people/picker'
import {pickers, type PickerSettings} from '../../people/settings'
import {useOnce} from '../../tasks/useOnce'
import {colours} from '../../ui/colours'
import {AboveKeyboard} from '../../ui/keyboard'
import {useConfirm} from '../../ui/overlays/drawers'
import {useOverlays} from '../../ui/overlays/overlays'
import {useCover} from '../../ui/overlays/waiting'
import {Badge} from '../../ui/Tiles'
import {useReportParams, type MembersFor} from '../navigation'
import type {Id} from '../records'
import {ReportSessionStore} from '../session'
import {useTell} from './events'
import {teamPageOf, useTeamPage} from './teamPage'
import {badgeOf, type Member} from './teams'

type Purpose = {
  settings: PickerSettings
  /** the user can't be chosen, and so isn't there */
  withoutMe?: boolean
  /** hands back who is ticked */
  button?: '删除' | '确定'
  event?: 'EventUpdateStaffPerson' | 'EventUpdateSelectPerson' | 'EventUpdateNuSubmitPerson'
}

const purposes: Record<Exclude<MembersFor, '转让团队'>, Purpose> = {
  团队人员: {settings: pickers.teamMembers},
  批量删除: {settings: pickers.teamRemoval, withoutMe: true, button: '删除', event: 'EventUpdateStaffPerson'},
  设置管理员: {settings: pickers.teamAdministrators, button: '确定', event: 'EventUpdateSelectPerson'},
  不提交人员: {settings: pickers.teamExempt, withoutMe: true, button: '确定', event: 'EventUpdateNuSubmitPerson'},
}

/** The members of a team, to be looked at or chosen. What for is said by the title. */
export function TeamStaffModal() {
  const {popTitle, teamPersonList, ticked, teamId} = useReportParams<'TeamStaffModal'>()
  const back = useBack()
  return (
    <AboveKeyboard style={styles.screen}>
      <TitleBar title={popTitle} back={back} />
      {popTitle === '转让团队' ? (
        <NewLeader teamId={teamId!} />
      ) : (
        <Choice purpose={purposes[popTitle]} members={teamPersonList} before={ticked} />
      )}
    </AboveKeyboard>
  )
}

// The list draws those whom it was given.
const drawBadge = (person: Person) => (
  <View style={styles.badge}>
    <Badge badge={badgeOf(person as Member)} />
  </View>
)
const nothing = '暂无团队人员'

type ChoiceProps = {purpose: Purpose; members: readonly Member[]; before?: readonly Person[]}

/** The leader can't be ticked. */
function Choice({purpose: {settings, withoutMe, button, event}, members, before}: ChoiceProps) {
  const tell = useTell()
  const leave = useLeave()
  const me = ReportSessionStore.useSession(({userInfo}) => userInfo.userId)
  const [picker] = useState(() => createPicker({settings, given: before, barred: members.filter(({leads}) => leads)}))
  const [handBack] = useOnce(async () => {
    if (event) tell(event, {staffList: await picker.people()})
    leave()
  })
  const people = withoutMe ? members.filter(({userId}) => userId !== me) : members
  return (
    <>
      <Members picker={picker} people={people} badge={drawBadge} nothing={nothing} />
      {button && <FootButton text={button} onPress={handBack} />}
    </>
  )
}

/** A tap on somebody hands the team over to them. */
function NewLeader({teamId}: {teamId: Id}) {
  const {toast} = useOverlays()
  const confirm = useConfirm()
  const cover = useCover()
  const [page] = useState(() => teamPageOf(teamId))
  const {team} = useTeamPage(page)
  const [picker] = useState(() => createPicker({settings: pickers.teamLeader}))
  const [handOver] = useOnce(async (person: Person) => {
    if (!(await confirm(`确定将群转让给\n${person.name}`))) return
    const outcome = await cover(page.handOver(person))
    if (outcome?.message) toast(outcome.message)
  })
  return <Members picker={picker} people={team?.members ?? []} badge={drawBadge} onTap={handOver} nothing={nothing} />
}

const styles = StyleSheet.create({
  screen: {flex: 1, backgroundColor: colours.reports},
  // These pictures are smaller than those of tiles, and the badge would hide the face.
  badge: {position: 'absolute', top: -7, right: -9, width: 48},
})
