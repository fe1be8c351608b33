import {useEffect, useEffectEvent} from 'react'
import {Image, ScrollView, StyleSheet, View} from 'react-native'
import {ChatImages} from '../../chat/images'
import {ChatSheet} from '../../chat/parts/ChatSheet'
import {useRoom} from '../../chat/room'
import {useOnce} from '../../tasks/useOnce'
import {Blank} from '../../ui/Blank'
import {colours} from '../../ui/colours'
import {useConfirm} from '../../ui/overlays/drawers'
import {Pressable} from '../../ui/Press'
import {phoneDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {CustomerServerApi, type SignGroup} from './api'
import {putSigned, useWorkbench} from './workbench'

const pace = 5000

/** The groups that the agent serves; those without conversations can be left. */
export function CustomerServerCountersignDrawer({close}: {close: () => void}) {
  const {chat} = useRoom()
  const confirm = useConfirm()
  const groups = useWorkbench(({signed}) => signed)

  const refresh = useEffectEvent(async () => {
    // While a login is on its way, the server would say that it has run out.
    if (!chat.me.userId) return
    const reply = await CustomerServerApi.getCountersignList()
    // A list that was asked for before a group was left still has it.
    if (groups !== useWorkbench.getState().signed) return
    if (reply.done) putSigned(reply.data)
    else if (!reply.lost) chat.profile.toast(reply.message)
  })
  useEffect(() => {
    const timer = setInterval(() => void refresh(), pace)
    return () => clearInterval(timer)
  }, [])

  const [leave, busy] = useOnce(async ({groupId}: SignGroup) => {
    if (!(await confirm('确定签出当前技能组？'))) return
    const reply = await CustomerServerApi.removeSignGroup({groupId})
    const text = reply.lost ? '网络错误' : reply.message
    if (text) chat.profile.toast(text)
    if (!reply.done) return
    putSigned(useWorkbench.getState().signed?.filter(group => group.groupId !== groupId))
    close()
  })

  return (
    <ChatSheet title="加签技能组" close={close}>
      <View style={styles.hint}>
        <Image source={ChatImages.Common.tipsIcon} style={styles.info} />
        <Text style={styles.small}>如技能组还存在会话任务，则无法签出</Text>
      </View>
      <ScrollView style={styles.list}>
        {!groups?.length && <Blank small waits={!groups} picture={ChatImages.EmptyState.noGroup} text="暂无加签技能组" />}
        {groups?.map(group => {
          const isBusy = group.dialogCount > 0 || busy
          return (
            <View key={group.groupId} style={styles.row}>
              <View style={styles.about}>
                <Text style={styles.name} numberOfLines={1}>
                  {group.groupName}
                </Text>
                <Text style={styles.small}>{`会话 ${group.dialogCount}`}</Text>
              </View>
              <Pressable
                accessibilityLabel={`签出${group.groupName}`}
                disabled={isBusy}
                style={[styles.leave, isBusy && styles.off]}
                onPress={() => leave(group)}>
                <Text style={styles.leaveText}>签出</Text>
              </Pressable>
            </View>
          )
        })}
      </ScrollView>
    </ChatSheet>
  )
}

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  hint: {flexDirection: 'row', alignItems: 'center', gap: scaleSize(6), paddingVertical: scaleSize(8)},
  info: {width: scaleSize(16), height: scaleSize(16)},
  small: {fontSize: scaleSize(12), color: colours.content},
  list: {minHeight: scaleSize(260), maxHeight: scaleSize(396)},
  row: {
    minHeight: scaleSize(64),
    flexDirection: 'row',
    alignItems: 'center',
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: colours.line,
  },
  about: {flex: 1, gap: scaleSize(4)},
  name: {fontSize: scaleSize(15), color: colours.title},
  leave: {
    paddingHorizontal: scaleSize(16),
    paddingVertical: scaleSize(7),
    borderRadius: scaleSize(16),
    backgroundColor: colours.hint,
  },
  off: {opacity: 0.4},
  leaveText: {fontSize: scaleSize(13), color: colours.main},
})
