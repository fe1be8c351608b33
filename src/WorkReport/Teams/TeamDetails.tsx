import {useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {useBack, useLeave, useLogin} from '../../hostpage/hooks'
import {Failure, type Outcome} from '../../http/envelope'
import {rightNow} from '../../http/serverTime'
import {TitleBar} from '../../office/TitleBar'
import {useOnce} from '../../tasks/useOnce'
import {Blank} from '../../ui/Blank'
import {colours} from '../../ui/colours'
import {useConfirm} from '../../ui/overlays/drawers'
import {useOverlays} from '../../ui/overlays/overlays'
import {useCover, useWaiting} from '../../ui/overlays/waiting'
import {Pressable} from '../../ui/Press'
import {Row} from '../../ui/Row'
import {officeDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {useTemplateAnswer} from '../Components/templates'
import {getStatisticsHost} from '../environments'
import {useReportParams} from '../navigation'
import {weekOf} from '../periods'
import {ReportSessionStore} from '../session'
import {statisticsOf, withTicket} from '../WebPages/ticket'
import {useOpenWebPage} from '../WebPages/useOpenWebPage'
import {useTeamName} from './ReportEditTeamNameModal'
import {TeamForm} from './TeamForm'
import {teamPageOf, useTeamPage} from './teamPage'
import {roleIn, type Team} from './teams'

/** One report team, which its leader and administrators change. Each change is saved at once. */
export function TeamDetails() {
  const {teamId} = useReportParams<'TeamDetails'>()
  const [page] = useState(() => teamPageOf(teamId))
  const {team, failure} = useTeamPage(page)
  const openPage = useOpenWebPage()
  const {toast} = useOverlays()
  const confirm = useConfirm()
  const editName = useTeamName()
  const templates = useTemplateAnswer('ruler')
  const [waitFor, cover] = [useWaiting(), useCover()]
  const [back, leave] = [useBack(), useLeave()]

  const tell = (outcome?: Outcome) => outcome?.message && toast(outcome.message)
  const load = async () => {
    const found = await page.load()
    // What was known of the team stays on show.
    if (team && found instanceof Failure && found.unsaid) toast(found.unsaid)
  }
  useLogin(load)
  const change = async (next: (team: Team) => Team) => tell(await waitFor(page.change(next)))
  const rename = async (before: string) => {
    const name = await editName(before)
    if (name !== undefined) await change(now => ({...now, name}))
  }
  const [end] = useOnce(async (leads: boolean) => {
    if (!(await confirm(leads ? '仅解散团队' : '是否退出该团队？'))) return
    const outcome = await cover(page.end(leads))
    tell(outcome)
    if (outcome?.done) leave()
  })
  const openStatistics = (name: string, leads: boolean) =>
    openPage(async () => {
      // They may come later than the team, or were lost.
      const {data} = templates.data ? templates : await templates.refetch()
      const [monday, sunday] = weekOf(rightNow())
      const details = statisticsOf({
        templateId: data?.[0]?.templateId ?? '',
        teamType: leads ? '1' : '2',
        teamIds: String(teamId),
        teamNames: name,
        dateStart: `${monday} 00:00:00`,
        dateEnd: `${sunday} 23:59:59`,
      })
      const address = `${getStatisticsHost(ReportSessionStore.env)}/statisticsDetail`
      return {title: '团队统计', url: await withTicket(address, {details})}
    })

  if (!team) {
    return (
      <View style={styles.screen}>
        <TitleBar title="团队信息" back={back} />
        <Blank waits={!failure} failed={failure} again={load} />
      </View>
    )
  }
  const role = roleIn(team, ReportSessionStore.userInfo)
  const leads = role === 'leader'
  return (
    <View style={styles.screen}>
      <TitleBar title="团队信息" back={back} />
      <TeamForm
        team={team}
        change={change}
        role={role}
        teamId={teamId}
        name={<Row title="团队名称" value={team.name} onPress={role === 'member' ? undefined : () => rename(team.name)} />}>
        <Row title="团队汇报" onPress={() => openStatistics(team.name, leads)} />
      </TeamForm>
      <Pressable touch="row" style={styles.end} onPress={() => end(leads)}>
        <Text style={styles.endText}>{leads ? '解散团队' : '退出团队'}</Text>
      </Pressable>
    </View>
  )
}

const {scaleSize} = officeDesign

const styles = StyleSheet.create({
  screen: {flex: 1, backgroundColor: colours.reports},
  end: {height: scaleSize(104), alignItems: 'center', justifyContent: 'center', backgroundColor: colours.white},
  endText: {fontSize: scaleSize(32), color: colours.alert},
})
