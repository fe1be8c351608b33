import {useRef, type ComponentRef} from 'react'
import {Image, StyleSheet, View} from 'react-native'
import {ChatImages} from '../../chat/images'
import {ChatAvatar} from '../../chat/parts/ChatAvatar'
import {LineState} from '../../chat/parts/TopBar'
import {useRoom} from '../../chat/room'
import {statusBarHeight} from '../../device/host'
import {colours} from '../../ui/colours'
import {useConfirm} from '../../ui/overlays/drawers'
import {useOverlays} from '../../ui/overlays/overlays'
import {usePopover} from '../../ui/overlays/popover'
import {useCover} from '../../ui/overlays/waiting'
import {Pressable} from '../../ui/Press'
import {phoneDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {agentChat} from './agentChat'
import {CustomerServerApi} from './api'
import {CustomerServerStatusPopover} from './CustomerServerStatusPopover'
import {statusOf} from './statuses'
import {load, useWorkbench} from './workbench'

type Props = {
  signNum: number
  goBack: () => void
  onPressSignNum: () => void
  /** the agent begins to serve */
  onOnline: () => void
}

/** Who serves, whether customers are given to him, and which groups' customers. */
export function CustomerServerHomeHeader({signNum, goBack, onPressSignNum, onOnline}: Props) {
  const {look} = useRoom()
  const me = agentChat.me.useSession(now => now)
  const overlays = useOverlays()
  const confirm = useConfirm()
  const cover = useCover()
  const openAt = usePopover()
  const line = useRef<ComponentRef<typeof View>>(null)
  const {word, icon} = statusOf(useWorkbench(now => now.workStatus))

  async function change(status: number, close: () => void): Promise<void> {
    if (!(await confirm(`确定切换为${statusOf(status).word}？`))) return
    const {userId} = agentChat.me
    const reply = await cover(CustomerServerApi.changeStatus({workStatus: status}), '正在提交...')
    if (agentChat.me.userId !== userId) return
    // The server may have done it all the same.
    if (reply.lost) load()
    if (!reply.done) return overlays.toast(reply.message)
    overlays.toast('状态切换成功')
    useWorkbench.setState({workStatus: status})
    close()
    if (status === 0) onOnline()
  }

  function choose(): void {
    if (!me.userId) return
    openAt(line.current, close => <CustomerServerStatusPopover onChange={status => void change(status, close)} />)
  }

  return (
    <View style={styles.header}>
      <Pressable repeats accessibilityLabel="返回" hitSlop={8} onPress={goBack}>
        <Image source={ChatImages.Common.globalBlack} style={styles.back} />
      </Pressable>
      <ChatAvatar photo={me.avatarUrl} face={look.ownFace} size={36} radius={6} />
      <View style={styles.who}>
        <View style={styles.title}>
          <Text style={styles.name} numberOfLines={1}>
            {me.userName || '客服'}
          </Text>
          <LineState />
        </View>
        <View ref={line} collapsable={false}>
          <Pressable accessibilityLabel="接待状态" aria-valuetext={word} hitSlop={10} style={styles.status} onPress={choose}>
            <Image source={icon} style={styles.icon} />
            <Text style={styles.word}>{word}</Text>
            <Image source={ChatImages.Common.rightArrow} style={styles.icon} />
          </Pressable>
        </View>
      </View>
      <Pressable hitSlop={8} style={styles.signs} onPress={onPressSignNum}>
        <Text style={styles.word}>加签技能组</Text>
        <Text style={styles.count}>{signNum}</Text>
      </Pressable>
    </View>
  )
}

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  header: {
    paddingTop: statusBarHeight() + scaleSize(6),
    paddingHorizontal: scaleSize(12),
    paddingBottom: scaleSize(10),
    flexDirection: 'row',
    alignItems: 'center',
    gap: scaleSize(8),
  },
  back: {width: scaleSize(25), height: scaleSize(25)},
  who: {flex: 1, alignItems: 'flex-start', gap: scaleSize(3)},
  title: {maxWidth: '100%', flexDirection: 'row', alignItems: 'center'},
  name: {flexShrink: 1, maxWidth: scaleSize(150), fontSize: scaleSize(15), fontWeight: 'bold', color: colours.title},
  status: {flexDirection: 'row', alignItems: 'center', gap: scaleSize(3)},
  icon: {width: scaleSize(14), height: scaleSize(14)},
  word: {fontSize: scaleSize(12), color: colours.content},
  signs: {flexDirection: 'row', alignItems: 'center', gap: scaleSize(5)},
  count: {
    minWidth: scaleSize(22),
    paddingHorizontal: scaleSize(6),
    lineHeight: scaleSize(18),
    borderRadius: scaleSize(9),
    overflow: 'hidden',
    textAlign: 'center',
    fontSize: scaleSize(12),
    color: colours.title,
    backgroundColor: colours.line,
  },
})
