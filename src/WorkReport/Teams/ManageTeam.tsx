import {useEffect, useState, type ComponentProps, type ReactNode} from 'react'
import {ScrollView, StyleSheet, View} from 'react-native'
import {useAppEvent} from '../../hostpage/appEvents'
import {useBack, useClosePage, useLogin} from '../../hostpage/hooks'
import {askAgain, useAnswer} from '../../http/useAnswer'
import {TitleBar} from '../../office/TitleBar'
import {WordButton} from '../../office/WordButton'
import {Blank} from '../../ui/Blank'
import {colours} from '../../ui/colours'
import {useOverlays} from '../../ui/overlays/overlays'
import {Pressable} from '../../ui/Press'
import {officeDesign} from '../../ui/scale'
import {Segments} from '../../ui/Segments'
import {Text} from '../../ui/Text'
import {ReportApi} from '../api'
import {ownTeams, useOwnTeams} from '../Components/ownTeams'
import {TeamBadge} from '../Components/TeamBadge'
import {useReportNavigation} from '../navigation'
import {ReportSessionStore} from '../session'
import type {TeamRecord} from './teams'

const joinedTeams = ['joined teams']

/** The report teams that the user leads, and those they belong to. */
export function ManageTeam() {
  const navigation = useReportNavigation()
  const {toast} = useOverlays()
  const [tab, setTab] = useState(0)
  const [back, close] = [useBack(), useClosePage()]
  const created = useOwnTeams()
  const joined = useAnswer(joinedTeams, () => ReportApi.getMyJionTeamList({userId: ReportSessionStore.userInfo.userId}))
  const isLost = useLogin(() => setTab(0)) === 'failed'
  useEffect(() => {
    if (isLost) toast('token失效，请重新登录')
  }, [isLost, toast])
  useAppEvent('EventAddTeamType', () => [ownTeams, joinedTeams].forEach(askAgain))

  return (
    <View style={styles.screen}>
      <TitleBar title="团队管理" back={() => (ReportSessionStore.channel ? close : back)()} />
      <Segments
        index={tab}
        onChange={setTab}
        segments={[
          {
            title: '我创建的',
            page: (
              <TeamList answer={created}>
                <View style={styles.head}>
                  <Text style={styles.heading}>我的团队</Text>
                  <WordButton text="新建团队" onPress={() => navigation.navigate('AddTeam')} />
                </View>
              </TeamList>
            ),
          },
          {title: '我加入的', page: <TeamList answer={joined} />},
        ]}
      />
    </View>
  )
}

type ListProps = {
  answer: {data?: TeamRecord[] | null; blank: ComponentProps<typeof Blank>}
  children?: ReactNode
}

function TeamList({answer: {data, blank}, children}: ListProps) {
  const navigation = useReportNavigation()
  const teams = data ?? []
  return (
    <ScrollView contentContainerStyle={styles.list}>
      {children}
      {teams.length === 0 && <Blank {...blank} text="暂无团队" />}
      {teams.map(team => (
        <Pressable
          touch="row"
          key={team.id}
          style={styles.row}
          onPress={() => navigation.navigate('TeamDetails', {teamId: team.id!})}>
          <TeamBadge name={team.name} />
          <View style={styles.texts}>
            <Text style={styles.name} numberOfLines={1}>
              {team.name}
            </Text>
            <Text style={styles.leader} numberOfLines={1}>
              {team.leaderUserName}
            </Text>
          </View>
          <Text style={styles.leader}>{`${team.countUser}人`}</Text>
        </Pressable>
      ))}
    </ScrollView>
  )
}

const {scaleSize} = officeDesign

const styles = StyleSheet.create({
  screen: {flex: 1, backgroundColor: colours.reports},
  list: {flexGrow: 1, gap: scaleSize(20), padding: scaleSize(32), paddingTop: scaleSize(20)},
  head: {height: scaleSize(66), flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between'},
  heading: {fontSize: scaleSize(28), color: colours.content},
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: scaleSize(24),
    padding: scaleSize(24),
    borderRadius: scaleSize(24),
    backgroundColor: colours.white,
  },
  texts: {flex: 1, gap: scaleSize(8)},
  name: {fontSize: scaleSize(32), fontWeight: 'bold', color: colours.title},
  leader: {fontSize: scaleSize(26), color: colours.content},
})
