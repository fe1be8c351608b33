import {useEffect, useEffectEvent, useState} from 'react'
import {Image, ScrollView, StyleSheet, View} from 'react-native'
import {forgotten} from '../../chat/chat'
import {ChatImages} from '../../chat/images'
import {ChatSheet} from '../../chat/parts/ChatSheet'
import {useRoom} from '../../chat/room'
import {useOnce} from '../../tasks/useOnce'
import {Blank} from '../../ui/Blank'
import {colours} from '../../ui/colours'
import {icons} from '../../ui/icons'
import {useDrawer} from '../../ui/overlays/drawers'
import {Pressable} from '../../ui/Press'
import {phoneDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {CustomerServerApi, type SignGroup} from './api'

type Props = {groups: SignGroup[]; signed: SignGroup[]; answer: (chosen?: SignGroup[]) => void}

/** Which groups' customers the agent wants. What is ticked at the end replaces what he had. */
export function CustomerServerAddSignDrawer({groups, signed, answer}: Props) {
  const {chat} = useRoom()
  const [ticked, setTicked] = useState(() => signed.map(({groupId}) => groupId))
  const chosen = groups.filter(({groupId}) => ticked.includes(groupId))
  const toggle = (id: SignGroup['groupId']) =>
    setTicked(ticked.includes(id) ? ticked.filter(other => other !== id) : [...ticked, id])
  const showChosen = useDrawer(close => (
    <CustomerServerSelectedGroupsDrawer groups={chosen} remove={toggle} clear={() => setTicked([])} close={() => close()} />
  ))

  // With a new login the agent is asked anew: by now he may have other groups.
  const close = useEffectEvent(() => answer())
  useEffect(() => chat.bus.$on(forgotten, () => close()), [chat])

  const [submit, busy] = useOnce(async () => {
    const groupIds = chosen.map(({groupId}) => groupId).join(',')
    const reply = await CustomerServerApi.editPersonalSignList({groupIds})
    const text = reply.lost ? '网络错误' : reply.message
    if (text) chat.profile.toast(text)
    if (reply.done) answer(chosen)
  })

  return (
    <ChatSheet title="选择加签技能组" close={() => answer()}>
      <ScrollView style={styles.list}>
        {groups.length === 0 && <Blank small picture={ChatImages.EmptyState.noGroup} text="暂无加签技能组" />}
        {groups.map(({groupId, groupName}) => {
          const isOn = ticked.includes(groupId)
          return (
            <Pressable
              key={groupId}
              accessibilityRole="checkbox"
              accessibilityState={{checked: isOn}}
              style={styles.row}
              onPress={() => toggle(groupId)}>
              <Image source={isOn ? icons.tickOn : icons.tickOff} style={styles.tick} />
              <Text style={styles.name} numberOfLines={1}>
                {groupName}
              </Text>
            </Pressable>
          )
        })}
      </ScrollView>
      <View style={styles.foot}>
        <Pressable
          accessibilityLabel="已选技能组"
          hitSlop={8}
          style={styles.count}
          onPress={() => chosen.length > 0 && void showChosen()}>
          <Text style={styles.name}>{`已选${chosen.length}`}</Text>
          <Image source={ChatImages.Common.up} style={styles.up} />
        </Pressable>
        <Pressable disabled={busy} style={[styles.confirm, busy && styles.busy]} onPress={submit}>
          <Text style={styles.confirmText}>确定</Text>
        </Pressable>
      </View>
    </ChatSheet>
  )
}

type SelectedProps = {groups: SignGroup[]; remove: (id: SignGroup['groupId']) => void; clear: () => void; close: () => void}

/** What is ticked, to be corrected. */
const CustomerServerSelectedGroupsDrawer = ({groups, remove, clear, close}: SelectedProps) => (
  <ChatSheet title="已选技能组" close={close}>
    <Pressable hitSlop={8} style={styles.clear} onPress={clear}>
      <Image source={ChatImages.Common.delAll} style={styles.up} />
      <Text style={styles.clearText}>清空</Text>
    </Pressable>
    <ScrollView style={styles.list}>
      {groups.length === 0 && <Blank small picture={ChatImages.EmptyState.noGroup} text="暂无加签技能组" />}
      {groups.map(({groupId, groupName}) => (
        <View key={groupId} style={styles.row}>
          <Text style={styles.name} numberOfLines={1}>
            {groupName}
          </Text>
          <Pressable repeats accessibilityLabel={`移除${groupName}`} hitSlop={10} onPress={() => remove(groupId)}>
            <Image source={ChatImages.Common.clean} style={styles.tick} />
          </Pressable>
        </View>
      ))}
    </ScrollView>
  </ChatSheet>
)

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  list: {minHeight: scaleSize(220), maxHeight: scaleSize(360)},
  row: {
    minHeight: scaleSize(50),
    flexDirection: 'row',
    alignItems: 'center',
    gap: scaleSize(12),
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: colours.line,
  },
  tick: {width: scaleSize(20), height: scaleSize(20)},
  name: {flexShrink: 1, flexGrow: 1, fontSize: scaleSize(15), color: colours.title},
  foot: {flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', paddingTop: scaleSize(12)},
  count: {flexDirection: 'row', alignItems: 'center', gap: scaleSize(4)},
  up: {width: scaleSize(16), height: scaleSize(16)},
  confirm: {
    paddingHorizontal: scaleSize(28),
    paddingVertical: scaleSize(9),
    borderRadius: scaleSize(8),
    backgroundColor: colours.main,
  },
  busy: {opacity: 0.4},
  confirmText: {fontSize: scaleSize(15), color: colours.white},
  clear: {alignSelf: 'flex-end', flexDirection: 'row', alignItems: 'center', gap: scaleSize(4)},
  clearText: {fontSize: scaleSize(13), color: colours.content},
})
