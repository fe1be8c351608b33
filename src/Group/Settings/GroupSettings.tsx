import {useState} from 'react'
import {Image, ScrollView, StyleSheet, View} from 'react-native'
import {call} from '../../device/host'
import {showToast} from '../../device/showToast'
import {useIsSeen, useLogin} from '../../hostpage/hooks'
import {openOnHost} from '../../hostpage/openOnHost'
import {isGone, settled} from '../../http/settled'
import {useAnswer} from '../../http/useAnswer'
import {useOnce} from '../../tasks/useOnce'
import {wordOf} from '../../text/json'
import {Blank} from '../../ui/Blank'
import {colours} from '../../ui/colours'
import {useOverlays} from '../../ui/overlays/overlays'
import {useCover, useWaiting} from '../../ui/overlays/waiting'
import {Pressable} from '../../ui/Press'
import {Card, Row} from '../../ui/Row'
import {phoneDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {TouchSwitch} from '../../ui/TouchSwitch'
import {GroupImages} from '../assets/images'
import {useConfirmDrawer} from '../Components/GroupConfirmDrawer'
import {GroupNavBar} from '../Components/GroupNavBar'
import {types, type Group} from '../group'
import {GroupDataCache} from '../GroupDataCache'
import {useGroupNavigation} from '../navigation'
import {noticesKey, summaryOf} from '../Notices/notices'
import {useGroup, useGroupPage, useRights, type GroupPage} from '../page'
import {GroupMemberGrid} from './GroupMemberGrid'
import {updatePicture} from './groupPicture'
import {useHostSwitch} from './hostSwitch'

const kinds: Record<number, [name: string, note?: string]> = {
  [types.open]: ['外部群', '可邀请企业外部人员加入群聊，不同企业，也能沟通'],
  [types.everybody]: ['全员群', '企业员工入职自动入群'],
  [types.colleagues]: ['内部群', '仅限同事入群，人员离职自动退群'],
  [types.department]: ['部门群'],
}

const losses = {
  dissolve: '解散该群后，所有群员将失去和群友的联系，同时该群的聊天记录和文件也将被删除',
  leave: '退出后仅通知群主，且不会再接收此群聊消息',
}

/** Everything about a group: who is in it, what it is called, and what its owner can change. */
export function GroupSettings() {
  const page = useGroupPage()
  const group = useGroup(page)
  const {toast} = useOverlays()
  const [fault, setFault] = useState<string>()

  const [load] = useOnce(async () => {
    const why = await page.load()
    setFault(why)
    // The group that the phone keeps stands there, and may no longer be true.
    if (why && GroupDataCache.get(page.launch)) toast(why)
  })
  useLogin(load)

  return (
    <View style={styles.screen}>
      <GroupNavBar title={group?.name || page.launch.name} />
      {group ? <Settings page={page} group={group} /> : fault ? <Blank failed={fault} again={load} /> : <Blank waits />}
    </View>
  )
}

function Settings({page, group}: {page: GroupPage; group: Group}) {
  const {launch, api} = page
  const navigation = useGroupNavigation()
  const isSeen = useIsSeen()
  const overlays = useOverlays()
  const confirm = useConfirmDrawer()
  const cover = useCover()
  const waitFor = useWaiting()
  const may = useRights(page)
  const [kind = '', note] = kinds[group.groupType] ?? []

  const pinned = useHostSwitch('toTopSuccess', launch.pinned, on => call('ToastExample', 'conversationSetTop', launch.chatId, on))
  const muted = useHostSwitch('toDisturbSuccess', launch.muted, on =>
    call('ToastExample', 'disturbConversation', launch.chatId, on),
  )

  const lastNotice = useAnswer(noticesKey(page, 'last'), async () => {
    const answer = await api.getGroupNoticeByLast(launch.chatId)
    const summary = summaryOf(answer.data)
    // Kept with the group, it is there as soon as that is, and nothing below moves away from the finger.
    if (answer.done && summary !== group.lastNotice) page.accept({lastNotice: summary})
    return answer
  })

  const [showCode] = useOnce(async () => {
    const {done, message} = await waitFor(api.createQRCode(launch.chatId))
    if (!done) overlays.toast(message)
    else if (isSeen()) openOnHost('ToastExample', 'go2GroupQrCode')
  })

  const [changePicture] = useOnce(async () => {
    if (!(await confirm())) return
    overlays.toast((await cover(updatePicture(page, group))) ? '更新成功' : '网络繁忙')
  })

  function openNotices() {
    if (lastNotice.data === null && !may('writeNotices')) showToast('暂无公告')
    else navigation.navigate('GroupNotice')
  }

  const owns = launch.userId === group.owner
  const mayGo = may(owns ? 'dissolve' : 'leave')
  const [leave] = useOnce(async () => {
    // The same request dissolves the group of its owner, which the user may become while the question stands open.
    const loss = () => (GroupDataCache.get(launch)?.owner === launch.userId ? losses.dissolve : losses.leave)
    let asked: string | undefined
    while (asked !== loss()) {
      asked = loss()
      if (!(await confirm(asked))) return
      const fault = await cover(page.load())
      if (fault) return overlays.toast(fault)
    }
    const left = api.removeMember({teamId: group.teamId, staffId: launch.userId})
    // The group tells nothing more to whoever has left.
    const {done} = await cover(settled(left, () => isGone(api.getGroupMembers(launch.chatId))))
    overlays.toast(done ? '操作成功' : '操作失败')
    if (!done) return
    await new Promise(resolve => setTimeout(resolve, 600))
    call('ToastExample', 'goHome')
  })

  return (
    <ScrollView contentContainerStyle={styles.content}>
      <GroupMemberGrid page={page} group={group} />
      <Card>
        <Company page={page} group={group} />
        {may('rename') && <Row title="群名称" value={group.name} onPress={() => navigation.navigate('GroupRename')} />}
        <Row title="群类型" value={kind} note={note} />
        <Row title="群二维码" right={<Image source={GroupImages.Group.groupQRCode} style={styles.code} />} onPress={showCode} />
        {may('changePicture') && <Row title="更新群头像" onPress={changePicture} />}
      </Card>
      <Card>
        <Row title="查找聊天记录" onPress={() => navigation.navigate('GroupSearch')} />
        <Row title="群公告" value={group.lastNotice === '' ? '未设置' : ''} note={group.lastNotice} onPress={openNotices} />
        {may('manage') && <Row title="管理群" onPress={() => navigation.navigate('GroupManage')} />}
      </Card>
      <Card>
        <Row title="置顶" right={<TouchSwitch label="置顶" {...pinned} />} />
        <Row title="消息免打扰" right={<TouchSwitch label="消息免打扰" {...muted} />} />
      </Card>
      <Card>
        <Pressable disabled={!mayGo} touch="row" style={styles.leave} onPress={leave}>
          <Text style={[styles.leaveText, !mayGo && styles.closed]}>{owns ? '解散群聊' : '退出群聊'}</Text>
        </Pressable>
      </Card>
    </ScrollView>
  )
}

const ofCompanies = [types.everybody, types.colleagues, types.department]

/** The company that a group belongs to, which the group's record knows only by its open id. */
function Company({page: {key, api, settings}, group: {groupType, companyId}}: {page: GroupPage; group: Group}) {
  const shown = settings.namesCompany && ofCompanies.includes(groupType)
  const {data} = useAnswer(
    [...key, 'company', companyId],
    async () => {
      const id = wordOf((await api.getCompanyId(companyId)).data)
      return id ? api.getCompanyInfo(id) : undefined
    },
    {enabled: shown && companyId !== ''},
  )
  return shown && <Row title="所属企业" value={data || undefined} />
}

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  screen: {flex: 1, backgroundColor: colours.screen},
  content: {paddingBottom: scaleSize(32)},
  code: {width: scaleSize(20), height: scaleSize(20)},
  leave: {height: scaleSize(52), alignItems: 'center', justifyContent: 'center'},
  leaveText: {fontSize: scaleSize(16), color: colours.danger},
  closed: {color: colours.tips},
})
