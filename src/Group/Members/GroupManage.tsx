import {useEffect} from 'react'
import {StyleSheet, View} from 'react-native'
import {useOnce} from '../../tasks/useOnce'
import {colours} from '../../ui/colours'
import {Card, Row} from '../../ui/Row'
import {TouchSwitch} from '../../ui/TouchSwitch'
import {GroupNavBar} from '../Components/GroupNavBar'
import {useGroupNavigation} from '../navigation'
import {useChange, useGroup, useGroupPage, useRights} from '../page'

/** What only the owner and the administrators can change. */
export function GroupManage() {
  const page = useGroupPage()
  const group = useGroup(page)
  const may = useRights(page)
  const navigation = useGroupNavigation()
  const change = useChange(page)
  // Whichever way this screen is left, the one below shows what others have changed meanwhile, too.
  useEffect(() => () => void page.load(), [page])

  const [silence] = useOnce(async () => {
    if (!group) return
    const allBanned = group.allBanned ? 0 : 1
    const silenced = page.api.allBanned({teamId: group.teamId, allBanned})
    await change(silenced, now => now.allBanned === allBanned, {allBanned})
  })

  return (
    <View style={styles.screen}>
      <GroupNavBar title="管理群" leftDescribe="群聊设置" />
      <Card>
        <Row title="群管理员" value={`${group?.adminList.length ?? 0}人`} onPress={() => navigation.navigate('ManagePeople')} />
        {may('manage') && (
          <>
            <Row
              title="全员禁言"
              right={<TouchSwitch label="全员禁言" value={Boolean(group?.allBanned)} onValueChange={silence} />}
            />
            <Row title="加群方式" onPress={() => navigation.navigate('AddGroupType')} />
          </>
        )}
        {may('handOver') && <Row title="转让群主" onPress={() => navigation.navigate('TransferGroup')} />}
      </Card>
    </View>
  )
}

const styles = StyleSheet.create({screen: {flex: 1, backgroundColor: colours.screen}})
