import {useState} from 'react'
import {Image, StyleSheet, View} from 'react-native'
import {PagePanel} from '../../chat/parts/PagePanel'
import {NoDialogs} from '../../chat/recruiting/DialogRows'
import {useMark} from '../../chat/recruiting/dialogs'
import {useRoom} from '../../chat/room'
import {statusBarHeight} from '../../device/host'
import {useBack} from '../../hostpage/hooks'
import {Blank} from '../../ui/Blank'
import {colours} from '../../ui/colours'
import {icons} from '../../ui/icons'
import {List} from '../../ui/lists/List'
import {useConfirm} from '../../ui/overlays/drawers'
import {Pressable} from '../../ui/Press'
import {phoneDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {HrmServerConversationItem} from './HrmServerConversationItem'
import {useRecruiterParams} from './navigation'
import {useTab} from './useTab'

/** Many dialogs of a tab are hidden or marked as read at once. */
export function FastProcessList() {
  const {chat} = useRoom()
  const {rows, blank} = useTab(useRecruiterParams<'FastProcessList'>().tab)
  const back = useBack()
  const confirm = useConfirm()
  const mark = useMark()
  const [chosen, setChosen] = useState<unknown[]>([])
  const marked = rows.filter(({sid}) => chosen.includes(sid))
  const all = marked.length === rows.length

  async function act(as: 'hidden' | 'read'): Promise<void> {
    if (marked.length === 0) return chat.profile.toast('未选中联系人')
    if (as === 'hidden' && !(await confirm(`是否删除${marked.length}位联系人？`))) return
    if (await mark(marked, as)) setChosen([])
  }

  return (
    <View style={styles.page}>
      <View style={styles.bar}>
        <Tick on={all} label="全选" onPress={() => setChosen(all ? [] : rows.map(({sid}) => sid))} />
        <Text style={styles.all}>全选</Text>
        <Button name="完成" look={styles.finish} onPress={back} />
      </View>
      <PagePanel>
        <List
          rows={rows}
          keyOf={({sid}) => String(sid)}
          draw={item => {
            const isOn = chosen.includes(item.sid)
            const turn = () => setChosen(isOn ? chosen.filter(sid => sid !== item.sid) : [...chosen, item.sid])
            return (
              <View style={styles.row}>
                <Tick on={isOn} label={`选择${item.fname ?? ''}`} onPress={turn} />
                <View style={styles.item}>
                  <HrmServerConversationItem dialog={item} />
                </View>
              </View>
            )
          }}
          ListEmptyComponent={
            blank ? (
              <Blank {...blank} />
            ) : (
              <View style={styles.empty}>
                <NoDialogs text="已经全部处理完成" />
                <Button name="返回上一页" look={styles.wide} onPress={back} />
              </View>
            )
          }
        />
      </PagePanel>
      <View style={styles.foot}>
        <Text style={styles.count}>{`已选择：${marked.length}位`}</Text>
        <Button name="删除" onPress={() => void act('hidden')} />
        <Button name="已读" onPress={() => void act('read')} />
      </View>
    </View>
  )
}

const Tick = ({on, label, onPress}: {on: boolean; label: string; onPress: () => void}) => (
  <Pressable
    accessibilityRole="checkbox"
    accessibilityState={{checked: on}}
    accessibilityLabel={label}
    style={styles.touch}
    onPress={onPress}>
    <Image source={on ? icons.tickOn : icons.tickOff} tintColor={on ? colours.recruiting : undefined} style={styles.tick} />
  </Pressable>
)

const Button = ({name, look, onPress}: {name: string; look?: object; onPress: () => void}) => (
  <Pressable hitSlop={8} style={[styles.button, look]} onPress={onPress}>
    <Text style={styles.name}>{name}</Text>
  </Pressable>
)

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  page: {flex: 1, paddingTop: statusBarHeight(), backgroundColor: colours.recruitingBand},
  bar: {
    height: scaleSize(50),
    flexDirection: 'row',
    alignItems: 'center',
    paddingLeft: scaleSize(12),
    paddingRight: scaleSize(16),
  },
  all: {flex: 1, fontSize: scaleSize(14), color: colours.chatTitle},
  row: {flexDirection: 'row', alignItems: 'center', paddingLeft: scaleSize(12)},
  item: {flex: 1, marginLeft: -scaleSize(14), marginRight: -scaleSize(4)},
  touch: {width: scaleSize(44), height: scaleSize(44), alignItems: 'center', justifyContent: 'center'},
  tick: {width: scaleSize(22), height: scaleSize(22)},
  empty: {alignItems: 'center', gap: scaleSize(20)},
  foot: {
    minHeight: scaleSize(59),
    flexDirection: 'row',
    alignItems: 'center',
    gap: scaleSize(12),
    paddingHorizontal: scaleSize(16),
    borderTopWidth: 1,
    borderTopColor: colours.frame,
    backgroundColor: colours.white,
  },
  count: {flex: 1, fontSize: scaleSize(15), color: colours.recruiting},
  button: {
    minWidth: scaleSize(73),
    minHeight: scaleSize(37),
    paddingHorizontal: scaleSize(8),
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: scaleSize(12),
    backgroundColor: colours.recruiting,
  },
  finish: {minWidth: scaleSize(50), minHeight: scaleSize(28), borderRadius: scaleSize(8)},
  wide: {width: scaleSize(212), minHeight: scaleSize(50)},
  name: {fontSize: scaleSize(15), color: colours.white},
})
