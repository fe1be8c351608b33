import {useRef, useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {AppEvents} from '../../hostpage/appEvents'
import {useBack, useLeave} from '../../hostpage/hooks'
import {rowsIn, sendOnce} from '../../http/sendOnce'
import {TitleBar} from '../../office/TitleBar'
import {WordButton} from '../../office/WordButton'
import {useOnce} from '../../tasks/useOnce'
import {colours} from '../../ui/colours'
import {useOverlays} from '../../ui/overlays/overlays'
import {Row} from '../../ui/Row'
import {officeDesign} from '../../ui/scale'
import {Input} from '../../ui/Text'
import {ReportApi} from '../api'
import {useOwnTeams} from '../Components/ownTeams'
import {ReportSessionStore, useIsMyReport} from '../session'
import {TeamForm} from './TeamForm'
import {teamPageOf} from './teamPage'
import {asWritten, bodyOf, newTeam, shortName, typedName} from './teams'

/** Makes a team. Nothing of it is on the server before "确定". */
export function AddTeam() {
  const {toast} = useOverlays()
  const [team, change] = useState(newTeam)
  const [back, leave] = [useBack(), useLeave()]
  const {data: known} = useOwnTeams()
  const isMine = useIsMyReport()
  /** by which it was sent; where an answer is lost it may stand there by an older one */
  const names = useRef<readonly string[]>([])

  const [make, busy] = useOnce(async () => {
    if (!team.name) return toast('请填写团队名称')
    if (team.members.length === 0) return toast('请选择团队人员')
    if (!isMine()) return
    const {userId} = ReportSessionStore.userInfo
    const made = bodyOf({...team, name: shortName(team.name)}, undefined, ReportSessionStore.userInfo)
    names.current = [...names.current, made.name]
    const reply = await sendOnce(`${userId} ${made.compId} ${names.current[0]}`, {
      // One of them may have the same name. Without their list none is taken for this one.
      newest: known ? Math.max(0, ...known.map(({id}) => Number(id ?? 0))) : Infinity,
      send: async () => ({...(await ReportApi.addTeam(made)), data: undefined}),
      look: () => rowsIn(ReportApi.getMyCreatTeamList({userId}), teams => teams.map(({id = 0, name}) => ({id, name}))),
      isIt: ({name}) => names.current.includes(name),
    })
    // It was made before, and may have been changed here since.
    const outcome = reply.data ? await teamPageOf(reply.data.id).change(now => asWritten(now, {...team, name: made.name})) : reply
    if (outcome?.message) toast(outcome.message)
    // It may have been made, too, where the answer was lost.
    if (reply.done || reply.lost) AppEvents.$emit('EventAddTeamType', {})
    if (reply.done) leave()
  })

  const name = (
    <Row
      title="团队名称"
      right={
        <Input
          value={team.name}
          onChangeText={text => change(now => ({...now, name: typedName(text)}))}
          onBlur={() => change(now => ({...now, name: shortName(now.name)}))}
          placeholder="请输入团队名称"
          placeholderTextColor={colours.tips}
          returnKeyType="done"
          style={styles.name}
        />
      }
    />
  )
  return (
    <View style={styles.screen}>
      <TitleBar written title="建团队" back={back} tabBarExtraContent={<WordButton text="确定" busy={busy} onPress={make} />} />
      <TeamForm team={team} change={change} role="leader" name={name} />
    </View>
  )
}

const {scaleSize} = officeDesign

const styles = StyleSheet.create({
  screen: {flex: 1, backgroundColor: colours.reports},
  name: {flex: 2, alignSelf: 'stretch', paddingVertical: 0, textAlign: 'right', fontSize: scaleSize(28), color: colours.title},
})
