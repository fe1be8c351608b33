import {useRef, useState} from 'react'
import {ScrollView, StyleSheet, View} from 'react-native'
import {useBack} from '../../hostpage/hooks'
import {TitleBar} from '../../office/TitleBar'
import {PersonTile} from '../../people/PersonTile'
import {createQueue} from '../../tasks/queue'
import {Blank} from '../../ui/Blank'
import {colours} from '../../ui/colours'
import {icons} from '../../ui/icons'
import {useOverlays} from '../../ui/overlays/overlays'
import {Card, Row} from '../../ui/Row'
import {DeedTile, TilesCard} from '../../ui/Tiles'
import {TouchSwitch} from '../../ui/TouchSwitch'
import {ReportApi} from '../api'
import {shownAtFirst} from '../Components/FirstTiles'
import {useReportNavigation} from '../navigation'
import {ReportSessionStore} from '../session'
import {useNotices} from './notices'

/** Whether the user is notified of reports, and by whom. */
export function Setting() {
  const navigation = useReportNavigation()
  const {notices, blank, readAgain} = useNotices()
  const [isOn, turn] = useKeptSwitch(1, notices?.isOn ?? true, readAgain)
  const [ofNewcomers, turnNewcomers] = useKeptSwitch(2, notices?.ofNewcomers ?? false, readAgain)
  const {allowed = [], blocked = []} = notices ?? {}

  return (
    <View style={styles.screen}>
      <TitleBar title="设置" back={useBack()} />
      {notices ? (
        <ScrollView>
          <Card>
            <Row
              title="汇报通知"
              note="关闭后你讲不会收到所有的汇报通知"
              right={<TouchSwitch label="汇报通知" value={isOn} onValueChange={turn} />}
            />
          </Card>
          {isOn && (
            <>
              <Card>
                <Row
                  title="新汇报人员通知"
                  note="关闭后，若有新的汇报人员给您发送汇报，您将不再收到提醒通知"
                  right={<TouchSwitch label="新汇报人员通知" value={ofNewcomers} onValueChange={turnNewcomers} />}
                />
              </Card>
              <TilesCard
                title="允许汇报通知人员"
                count={allowed.length}
                open={() => navigation.navigate('NoticePersonPage', {title: '允许汇报通知人员'})}>
                {allowed.slice(0, shownAtFirst).map(person => (
                  <PersonTile key={person.userId} person={person} />
                ))}
                <DeedTile
                  name="添加"
                  picture={icons.addPerson}
                  onPress={() => navigation.navigate('EditNoticePerson', {title: '添加通知人员', noticeList: blocked})}
                />
                <DeedTile
                  name="删除"
                  picture={icons.removePerson}
                  onPress={() => navigation.navigate('EditNoticePerson', {title: '删除通知人员', noticeList: allowed})}
                />
              </TilesCard>
              <TilesCard
                title="不允许汇报通知人员"
                count={blocked.length}
                open={() => navigation.navigate('NoticePersonPage', {title: '不允许汇报通知人员'})}>
                {blocked.slice(0, shownAtFirst).map(person => (
                  <PersonTile key={person.userId} person={person} />
                ))}
              </TilesCard>
            </>
          )}
        </ScrollView>
      ) : (
        <Blank {...blank} />
      )}
    </View>
  )
}

/** A switch that moves at once, and goes back where the server doesn't take it. `kept` is what the server holds. */
function useKeptSwitch(type: 1 | 2, kept: boolean, readAgain: () => Promise<unknown>): [isOn: boolean, turn: () => void] {
  const {toast} = useOverlays()
  const [wanted, setWanted] = useState<boolean>()
  const turns = useRef(0)
  const [inTurn] = useState(createQueue)
  const isOn = wanted ?? kept

  async function turn() {
    const mine = (turns.current += 1)
    setWanted(!isOn)
    const {userId} = ReportSessionStore.userInfo
    const reply = await inTurn(() => ReportApi.updateState({userId, state: isOn ? 0 : 1, type}))
    if (!reply.done && reply.message) toast(reply.message)
    await readAgain()
    if (mine === turns.current) setWanted(undefined)
  }
  return [isOn, turn]
}

const styles = StyleSheet.create({screen: {flex: 1, backgroundColor: colours.reports}})
