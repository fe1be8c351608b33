import {useState} from 'react'
import {Image, ScrollView, StyleSheet, View} from 'react-native'
import {useStripColours} from '../../hostpage/strips'
import {useAnswer} from '../../http/useAnswer'
import {FootButton} from '../../office/FootButton'
import {TitleBar} from '../../office/TitleBar'
import {Blank} from '../../ui/Blank'
import {colours} from '../../ui/colours'
import {icons} from '../../ui/icons'
import {useDrawer} from '../../ui/overlays/drawers'
import {useOverlays} from '../../ui/overlays/overlays'
import {Pressable} from '../../ui/Press'
import {officeDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {ReportApi} from '../api'
import {TeamBadge} from '../Components/TeamBadge'
import type {Id} from '../records'
import {ReportSessionStore} from '../session'

/** `await pickTeams(userId)`: into which of the user's teams somebody is to come. */
export function useTeamsToJoin(): (userId: string) => Promise<Id[] | undefined> {
  return useDrawer<Id[], [string]>((answer, userId) => <ReportJoinTeamModal userId={userId} answer={answer} />, {fills: true})
}

function ReportJoinTeamModal({userId, answer}: {userId: string; answer: (teams?: Id[]) => void}) {
  const {toast} = useOverlays()
  useStripColours(ground, colours.white)
  const [ticked, setTicked] = useState<readonly Id[]>([])
  const {data, blank} = useAnswer(['teams to join', userId], () =>
    ReportApi.getUserIsExit({leaderUserId: ReportSessionStore.userInfo.userId, targetUserId: userId}),
  )
  const teams = data ?? []

  function tap(teamId: Id, isIn: boolean | undefined): void {
    if (isIn) toast('团队已存在')
    else setTicked(ticked.includes(teamId) ? ticked.filter(id => id !== teamId) : [...ticked, teamId])
  }
  function confirm(): void {
    const chosen = teams.map(({teamId}) => teamId).filter(id => ticked.includes(id))
    if (chosen.length === 0) toast('请勾选团队')
    else answer(chosen)
  }

  return (
    <View style={styles.page}>
      <TitleBar title="拉入团队" background={ground} back={() => answer()} />
      {teams.length === 0 ? (
        <Blank {...blank} text="暂无团队" />
      ) : (
        <ScrollView style={styles.list}>
          {teams.map(({teamId, teamName, isExit}) => {
            const checked = isExit || ticked.includes(teamId)
            return (
              <Pressable
                touch="row"
                key={teamId}
                accessibilityRole="checkbox"
                accessibilityLabel={teamName}
                aria-valuetext={isExit ? '已存在' : undefined}
                accessibilityState={{checked}}
                style={styles.row}
                onPress={() => tap(teamId, isExit)}>
                <Image source={checked ? icons.tickOn : icons.tickOff} style={[styles.tick, isExit && styles.faint]} />
                <TeamBadge name={teamName} />
                <Text style={styles.name} numberOfLines={1}>
                  {teamName}
                </Text>
                {isExit && <Text style={styles.isIn}>已存在</Text>}
              </Pressable>
            )
          })}
        </ScrollView>
      )}
      <FootButton text="确定" onPress={confirm} />
    </View>
  )
}

const {scaleSize} = officeDesign
const ground = colours.form

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: ground},
  list: {flex: 1, backgroundColor: colours.white},
  row: {
    height: scaleSize(136),
    flexDirection: 'row',
    alignItems: 'center',
    gap: scaleSize(24),
    marginHorizontal: scaleSize(32),
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: colours.line,
  },
  tick: {width: scaleSize(40), height: scaleSize(40)},
  faint: {opacity: 0.5},
  name: {flex: 1, fontSize: scaleSize(30), fontWeight: 'bold', color: colours.title},
  isIn: {fontSize: scaleSize(26), color: colours.content},
})
