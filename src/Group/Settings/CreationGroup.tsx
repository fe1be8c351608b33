import {useState} from 'react'
import {ActivityIndicator, ScrollView, StyleSheet, View} from 'react-native'
import {call} from '../../device/host'
import {showToast} from '../../device/showToast'
import {useOnce} from '../../tasks/useOnce'
import {colours} from '../../ui/colours'
import {AboveKeyboard} from '../../ui/keyboard'
import {useConfirm} from '../../ui/overlays/drawers'
import {useCover} from '../../ui/overlays/waiting'
import {Pressable} from '../../ui/Press'
import {Card} from '../../ui/Row'
import {phoneDesign} from '../../ui/scale'
import {Input, Text} from '../../ui/Text'
import {GroupNavBar} from '../Components/GroupNavBar'
import {foundGroup, mayBeFounded} from '../Members/joining'
import {useGroupNavigation} from '../navigation'
import {useGroup, useGroupPage} from '../page'
import {GroupMemberGrid} from './GroupMemberGrid'

/** Makes a group out of a single chat. */
export function CreationGroup() {
  const page = useGroupPage()
  const group = useGroup(page)
  const navigation = useGroupNavigation()
  const confirm = useConfirm()
  const cover = useCover()
  const [name, setName] = useState('')

  const [found, busy] = useOnce(async () => {
    if (!group) return
    const {done, message} = await cover(foundGroup(page, group, name))
    showToast(done ? '创建成功' : message)
    if (!done) return
    call('ToastExample', 'doneCreateGroupChat')
    if (navigation.isFocused()) navigation.popToTop()
  })

  async function decide() {
    const look = () => confirm('请先到消息列表查看，再决定是否重新创建', '重新创建', '群聊可能已创建')
    if (!mayBeFounded(page) || (await look())) found()
  }

  return (
    <AboveKeyboard style={styles.screen}>
      <GroupNavBar title="群组设置" />
      <ScrollView keyboardShouldPersistTaps="handled">
        <Card>
          <View style={styles.name}>
            <Text style={styles.title}>群名称</Text>
            <Input
              style={styles.input}
              placeholder="请输入名称"
              placeholderTextColor={colours.tips}
              value={name}
              onChangeText={setName}
            />
          </View>
        </Card>
        {group && <GroupMemberGrid page={page} group={group} tiles={5} />}
      </ScrollView>
      <Pressable accessibilityState={{busy}} style={styles.found} onPress={decide}>
        {busy && <ActivityIndicator size="small" color={colours.white} />}
        <Text style={styles.foundText}>确定</Text>
      </Pressable>
    </AboveKeyboard>
  )
}

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  screen: {flex: 1, backgroundColor: colours.screen},
  name: {height: scaleSize(52), flexDirection: 'row', alignItems: 'center', paddingHorizontal: scaleSize(16)},
  title: {fontSize: scaleSize(16), color: colours.title},
  input: {flex: 1, height: '100%', padding: 0, textAlign: 'right', fontSize: scaleSize(15), color: colours.title},
  found: {
    height: scaleSize(48),
    margin: scaleSize(16),
    flexDirection: 'row',
    gap: scaleSize(8),
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: scaleSize(24),
    backgroundColor: colours.main,
  },
  foundText: {fontSize: scaleSize(16), color: colours.white},
})
