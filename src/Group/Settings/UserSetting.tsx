import {Image, ScrollView, StyleSheet, View} from 'react-native'
import {call} from '../../device/host'
import {colours} from '../../ui/colours'
import {useOverlays} from '../../ui/overlays/overlays'
import {Pressable} from '../../ui/Press'
import {Card, Row} from '../../ui/Row'
import {phoneDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {Tile} from '../../ui/Tiles'
import {TouchSwitch} from '../../ui/TouchSwitch'
import {GroupImages} from '../assets/images'
import {GroupNavBar} from '../Components/GroupNavBar'
import {MemberTile} from '../Components/MemberTile'
import {startGroup} from '../Members/joining'
import {useGroupNavigation} from '../navigation'
import {useGroupPage} from '../page'
import {useHostSwitch} from './hostSwitch'

/** What the user can do about a chat with one person. */
export function UserSetting() {
  const page = useGroupPage()
  const {toId, name, pinned, muted} = page.launch
  const navigation = useGroupNavigation()
  const {toast} = useOverlays()

  const pin = useHostSwitch('toTopSuccess', pinned, on => call('ToastExample', 'conversationSetTop', toId, on))
  const mute = useHostSwitch('toDisturbSuccess', muted, on => call('ToastExample', 'disturbConversation', toId, on))

  function makeGroup() {
    startGroup(page)
    navigation.navigate('CreationGroup')
  }

  return (
    <View style={styles.screen}>
      <GroupNavBar title={name} />
      <ScrollView>
        <Card>
          <View style={styles.people}>
            <MemberTile member={{userId: toId, userName: name}} size={pictureSize} />
            <Tile name="发起群聊" onPress={makeGroup}>
              <Image source={GroupImages.Group.groupAdd} style={styles.picture} />
            </Tile>
          </View>
        </Card>
        <Card>
          <Row title="查找聊天记录" onPress={() => navigation.navigate('GroupSearch')} />
        </Card>
        <Card>
          <Row title="消息免打扰" right={<TouchSwitch label="消息免打扰" {...mute} />} />
          <Row title="置顶" right={<TouchSwitch label="置顶" {...pin} />} />
        </Card>
        <Card>
          <Pressable touch="row" style={styles.report} onPress={() => toast('暂不支持举报')}>
            <Text style={styles.reportText}>举报该用户</Text>
          </Pressable>
        </Card>
      </ScrollView>
    </View>
  )
}

const {scaleSize} = phoneDesign
const pictureSize = 54

const styles = StyleSheet.create({
  screen: {flex: 1, backgroundColor: colours.screen},
  people: {flexDirection: 'row', padding: scaleSize(8)},
  picture: {width: scaleSize(pictureSize), height: scaleSize(pictureSize)},
  report: {height: scaleSize(52), alignItems: 'center', justifyContent: 'center'},
  reportText: {fontSize: scaleSize(16), color: colours.danger},
})
