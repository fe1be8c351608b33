import {useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {ChatImages} from '../../chat/images'
import {NotLoaded} from '../../chat/parts/NotLoaded'
import {PagePanel} from '../../chat/parts/PagePanel'
import type {ImSessionRecord} from '../../chat/records'
import {useChat, useRoom} from '../../chat/room'
import {useBack, useLogin, usePage} from '../../hostpage/hooks'
import {LoginLost, useAnswer} from '../../http/useAnswer'
import {Blank} from '../../ui/Blank'
import {colours} from '../../ui/colours'
import {useConfirm, useDrawer} from '../../ui/overlays/drawers'
import {useOverlays} from '../../ui/overlays/overlays'
import {whenInFront} from '../../ui/overlays/pages'
import {phoneDesign} from '../../ui/scale'
import {Segments} from '../../ui/Segments'
import {Text} from '../../ui/Text'
import {CustomerServerApi, type SignGroup} from './api'
import {CustomerServerAddSignDrawer} from './CustomerServerAddSignDrawer'
import {CustomerServerCountersignDrawer} from './CustomerServerCountersignDrawer'
import {CustomerServerHomeHeader} from './CustomerServerHomeHeader'
import {CustomerServerSessionList} from './CustomerServerSessionList'
import {useAgentNavigation} from './navigation'
import {statusOf} from './statuses'
import {groupsToSign, mayAskForGroups, listed, load, putSigned, useWorkbench} from './workbench'

/** The workbench: the agent's conversations, who waits, and what the agent does today. */
export function CustomerServerHome() {
  const {chat} = useRoom()
  const navigation = useAgentNavigation()
  const back = useBack()
  const confirm = useConfirm()
  const overlays = useOverlays()
  const [tab, setTab] = useState(0)
  const dialogs = useChat(now => now.dialogs)
  const {waiting, signed} = useWorkbench()
  const ended = useAnswer(
    ['ended'],
    async () => {
      const reply = await CustomerServerApi.getSessionList({userId: chat.me.userId})
      if (!reply.done) overlays.toast(reply.message)
      return reply
    },
    {enabled: false},
  )

  const sign = useDrawer<SignGroup[], [{unsigned: SignGroup[]; signed: SignGroup[]}]>(
    (answer, groups) => (
      <CustomerServerAddSignDrawer groups={[...groups.unsigned, ...groups.signed]} signed={groups.signed} answer={answer} />
    ),
    {locked: 'ground'},
  )
  const showSigned = useDrawer(answer => <CustomerServerCountersignDrawer close={() => answer()} />, {locked: 'ground'})

  async function offerGroups(): Promise<void> {
    const groups = await groupsToSign()
    const chosen = groups && (await sign(groups))
    if (chosen) putSigned(chosen)
  }

  const {id: page} = usePage()
  useLogin(() => {
    setTab(0)
    const {token} = chat.me
    void listed().then(() => {
      if (token !== chat.me.token) return
      load()
      // Every open workbench hears of a login. Whichever is seen first asks.
      whenInFront(page, () => {
        if (token === chat.me.token && mayAskForGroups()) void offerGroups()
      })
    })
  })

  function show(next: number): void {
    if (!chat.me.userId) return
    setTab(next)
    if (next === 1) void ended.refetch()
    else void chat.refresh()
  }

  function open(dialog: ImSessionRecord): void {
    navigation.navigate('ChatRoom', {dialog, ended: tab === 1})
  }

  function transfer(dialog: ImSessionRecord): void {
    navigation.navigate('Transmit', {dialog})
  }

  async function end(dialog: ImSessionRecord): Promise<void> {
    if ((await confirm('确定要结束该会话？')) && !chat.order('end', dialog)) chat.explain(dialog)
  }

  const {keyOfDialog} = chat.profile
  const served = dialogs.map(keyOfDialog)
  // A customer who has come back is served again, and no longer among the ended ones.
  const over = ended.data?.filter(row => !served.includes(keyOfDialog(row)))

  return (
    <View style={styles.page}>
      <CustomerServerHomeHeader
        signNum={signed?.length ?? 0}
        goBack={back}
        onPressSignNum={() => void showSigned()}
        onOnline={() => void offerGroups()}
      />
      <PagePanel>
        <Segments
          beside={
            <Text style={styles.waiting}>
              排队中 <Text style={styles.number}>{waiting}</Text>
            </Text>
          }
          index={tab}
          onChange={show}
          segments={[
            {
              title: '对话中',
              page: (
                <CustomerServerSessionList rows={dialogs} empty={<Nobody />} onOpen={open} onTransfer={transfer} onEnd={end} />
              ),
            },
            {
              title: '已结束',
              page: (
                <CustomerServerSessionList
                  rows={over ?? []}
                  empty={
                    ended.isError ? (
                      <NotLoaded text={ended.error.message} again={() => void ended.refetch()} />
                    ) : (
                      <Blank waits={ended.isPending} picture={ChatImages.EmptyState.noTalk} text="暂无会话" />
                    )
                  }
                  onOpen={open}
                />
              ),
            },
          ]}
        />
      </PagePanel>
    </View>
  )
}

/** Why there is no conversation. */
function Nobody() {
  const list = useChat(now => now.list)
  const {workStatus, refused} = useWorkbench()
  if (refused) {
    return (
      // In place of the server's words about the login.
      <LoginLost value={undefined}>
        <Blank picture={ChatImages.EmptyState.noAuth} text="对不起，你没有权限”" detail="请联系管理员分配权限" />
      </LoginLost>
    )
  }
  if (list === 'waiting') return <Blank waits />
  if (list === 'lost') return <NotLoaded />
  if (workStatus === 0) return <Blank picture={ChatImages.EmptyState.noTalk} text="暂无会话" />
  const {word} = statusOf(workStatus)
  return (
    <Blank picture={ChatImages.EmptyState.offLine} text={`当前状态为“${word}”`} detail="如需接待请切换右上角接待状态为“在线”" />
  )
}

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: colours.screen},
  waiting: {
    flex: 1,
    alignSelf: 'center',
    paddingRight: scaleSize(14),
    textAlign: 'right',
    fontSize: scaleSize(13),
    color: colours.content,
  },
  number: {fontWeight: 'bold', color: colours.main},
})
