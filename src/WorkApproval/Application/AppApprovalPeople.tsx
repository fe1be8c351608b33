import {useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {ChoiceCard, FieldCard, TextEditor} from '../../form/editors'
import {useLeave} from '../../hostpage/hooks'
import {eachOnce} from '../../people/choice'
import {peopleIn} from '../../people/person'
import {colours} from '../../ui/colours'
import {useMenu} from '../../ui/overlays/menu'
import {useOverlays} from '../../ui/overlays/overlays'
import {officeDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {PeopleField} from '../Components/PeopleField'
import {TaskForm} from '../Detail/TaskForm'
import {useApprovalParams} from '../navigation'
import {pickedAssignees} from './approvers'
import type {Mode} from './flow'
import {useTell} from './node'

/** Who decides at one place of the way, and how. */
export function AppApprovalPeople() {
  const {place, approvals, most, orgId, isOlder, ...given} = useApprovalParams<'AppApprovalPeople'>()
  const {toast} = useOverlays()
  const menu = useMenu()
  const tell = useTell()
  const leave = useLeave()
  const [name, setName] = useState(given.name ?? '审批')
  const [mode, setMode] = useState(given.mode)
  const [people, setPeople] = useState(() => eachOnce(peopleIn(orgId ? 'member' : 'staff', approvals)))

  async function chooseMode(): Promise<void> {
    const chosen = (await menu('依次审批', '会签', '或签')) as Mode | undefined
    if (!chosen) return
    if (chosen === '依次审批' && isOlder) setPeople([])
    setMode(chosen)
  }

  function submit(): void {
    if (!mode) return toast('请选择审批类型')
    if (people.length === 0) return toast('至少选择一个审批人')
    tell('nodeGiven', {place, change: {name, mode, approvals: pickedAssignees(people, orgId !== undefined)}})
    leave()
  }

  return (
    <TaskForm title="添加节点" button={{text: '提交', busy: false, onPress: submit}}>
      <FieldCard title="节点名称">
        <TextEditor label="节点名称" value={name} change={setName} most={40} />
      </FieldCard>
      <ChoiceCard title="审批类型" required text={mode ?? ''} onPress={chooseMode} />
      <PeopleField
        title="审批人"
        required
        note={people.length > 0 ? `${people.length}人` : undefined}
        add="添加节点"
        people={people}
        change={setPeople}
        most={(orgId && most) || (mode === '依次审批' ? 1 : 50)}
        orgId={orgId}
      />
      <View style={styles.notes}>
        <Text style={styles.note}>{isOlder ? '依次审批(一个节点只能添加一个审批人)' : '依次审批(需所有审批人依序同意)'}</Text>
        <Text style={styles.note}>会签(需所有审批人同意)</Text>
        <Text style={styles.note}>或签(一名审批人同意或者拒绝即可)</Text>
      </View>
    </TaskForm>
  )
}

const {scaleSize} = officeDesign

const styles = StyleSheet.create({
  notes: {gap: scaleSize(12), padding: scaleSize(40)},
  note: {fontSize: scaleSize(24), color: colours.content},
})
