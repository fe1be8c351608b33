import {useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {useBack} from '../../hostpage/hooks'
import {TitleBar} from '../../office/TitleBar'
import {colours} from '../../ui/colours'
import {Card, Row} from '../../ui/Row'
import {useReportNavigation, useReportParams} from '../navigation'
import {useTell, useTold} from './events'

/** Who runs a team. What was changed is handed back when the screen is left, or the team is to be handed over. */
export function TeamManagements() {
  const {teamId, teamPersonList, administrators: given} = useReportParams<'TeamManagements'>()
  const navigation = useReportNavigation()
  const tell = useTell()
  const [administrators, setAdministrators] = useState(given)
  /** as they were last handed back */
  const [before, setBefore] = useState(given)
  const exists = teamId !== undefined
  useTold('EventUpdateAdminList', ({staffList}) => setAdministrators(staffList))
  const handBack = () => tell('EventUpdateSelectAdminList', {before, selectAdminList: administrators})
  const back = useBack(() => {
    handBack()
    return true
  })
  function transfer() {
    // Whoever has handed the team over can't change its administrators any more.
    if (administrators !== before) handBack()
    setBefore(administrators)
    navigation.navigate('TeamStaffModal', {popTitle: '转让团队', teamId, teamPersonList})
  }

  return (
    <View style={styles.screen}>
      <TitleBar title="团队管理" back={back} />
      <Card>
        <Row
          title={exists ? '管理员' : '团队管理'}
          value={`${administrators.length}人`}
          onPress={() => navigation.navigate('SelectAdministratar', {teamPersonList, administrators})}
        />
      </Card>
      {exists && (
        <Card>
          <Row title="转让团队" note="如果是内部团队，转让团队后，对应Talvren群也会同步更新群主" onPress={transfer} />
        </Card>
      )}
    </View>
  )
}

const styles = StyleSheet.create({screen: {flex: 1, backgroundColor: colours.reports}})
