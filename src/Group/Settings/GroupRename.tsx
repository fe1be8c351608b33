import {useState} from 'react'
import {Image, StyleSheet, View} from 'react-native'
import {useLeave} from '../../hostpage/hooks'
import {useOnce} from '../../tasks/useOnce'
import {colours} from '../../ui/colours'
import {useOverlays} from '../../ui/overlays/overlays'
import {useWaiting} from '../../ui/overlays/waiting'
import {Pressable} from '../../ui/Press'
import {phoneDesign} from '../../ui/scale'
import {Input} from '../../ui/Text'
import {GroupImages} from '../assets/images'
import {GroupNavBar} from '../Components/GroupNavBar'
import {useGroup, useGroupPage} from '../page'

const longest = 20

export function GroupRename() {
  const page = useGroupPage()
  const group = useGroup(page)
  const leave = useLeave()
  const {toast} = useOverlays()
  const waitFor = useWaiting()
  // Until the user types it follows the group, which somebody else may have renamed.
  const [typed, setTyped] = useState<string>()
  const name = typed ?? group?.name ?? ''

  const [save] = useOnce(async () => {
    if (!group || name === group.name) return leave()
    if (!name) return toast('群名不能为空')
    if (name.length > longest) return toast(`群名不能大于${longest}个字符`)
    const {userId, userName} = page.launch
    const renamed = page.api.updateIMGroupNameById({teamId: group.teamId, name, userName, userId})
    const {done} = await waitFor(page.settled(renamed, now => now.name === name))
    toast(done ? '重命名成功' : '重命名失败')
    if (!done) return
    page.accept({name})
    await new Promise(resolve => setTimeout(resolve, 1000))
    leave()
  })

  return (
    <View style={styles.screen}>
      <GroupNavBar title="群名称" leftDescribe="群设置" rightButton="确定" handleRightBtn={save} />
      <View style={styles.field}>
        <Input
          autoFocus
          style={styles.input}
          maxLength={longest}
          placeholder="请输入群名"
          placeholderTextColor={colours.tips}
          value={name}
          onChangeText={setTyped}
        />
        {name !== '' && (
          <Pressable accessibilityLabel="清空" hitSlop={12} onPress={() => setTyped('')}>
            <Image source={GroupImages.Group.formDel} style={styles.clear} />
          </Pressable>
        )}
      </View>
    </View>
  )
}

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  screen: {flex: 1, backgroundColor: colours.screen},
  field: {
    height: scaleSize(52),
    margin: scaleSize(12),
    paddingHorizontal: scaleSize(16),
    flexDirection: 'row',
    alignItems: 'center',
    gap: scaleSize(8),
    borderRadius: scaleSize(12),
    backgroundColor: colours.white,
  },
  input: {flex: 1, height: '100%', padding: 0, fontSize: scaleSize(16), color: colours.title},
  clear: {width: scaleSize(16), height: scaleSize(16)},
})
