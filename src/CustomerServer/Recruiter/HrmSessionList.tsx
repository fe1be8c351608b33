import {useEffect, useEffectEvent, useState} from 'react'
import {ScrollView, StyleSheet, View} from 'react-native'
import {DialogOrList} from '../../chat/recruiting/DialogOrList'
import {DialogRows} from '../../chat/recruiting/DialogRows'
import {useMark} from '../../chat/recruiting/dialogs'
import {DialogsPage} from '../../chat/recruiting/DialogsPage'
import {useChat, useRoom} from '../../chat/room'
import {useBack, useInSight, useLogin} from '../../hostpage/hooks'
import {Blank} from '../../ui/Blank'
import {colours, faded} from '../../ui/colours'
import {useOverlays} from '../../ui/overlays/overlays'
import {Pressable} from '../../ui/Press'
import {phoneDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {HrmServerApi} from './api'
import {HrmServerChatRoom} from './HrmServerChatRoom'
import {HrmServerConversationItem} from './HrmServerConversationItem'
import {useRecruiterNavigation} from './navigation'
import {useTab} from './useTab'

/** The place of a tab is its number on the server. */
const tabs = ['全部', '新投递', '沟通中']

export const HrmSessionList = () => (
  <DialogOrList draw={dialog => <HrmServerChatRoom dialog={dialog} canSend />} list={<Dialogs />} />
)

/** The recruiter's dialogs with candidates. */
function Dialogs() {
  const {chat} = useRoom()
  const navigation = useRecruiterNavigation()
  const back = useBack()
  const mark = useMark()
  const overlays = useOverlays()
  const [tab, setTab] = useState(0)
  const dialogs = useChat(now => now.dialogs)
  const {rows, ...ofTab} = useTab(tab)

  useLogin(() => {
    setTab(0)
    const {token} = chat.me
    async function ask(configFieldEnum: string, take?: (value: string) => void): Promise<void> {
      const reply = await HrmServerApi.getComConfigure({configFieldEnum, groupId: 0})
      if (token !== chat.me.token) return
      if (reply.done) take?.(reply.data)
      else if (!reply.lost) overlays.toast(reply.message)
    }
    void ask('ROUTE_SESSION_LIST_RANK', rank => chat.store.setState({reorder: rank === '1'}))
    // The servers expect this one, too. Nothing can be taken back here, whatever it says.
    void ask('ROUTE_SESSION_MSG_WITHDRAW')
  })

  function show(chosen: number): void {
    if (!chat.me.userId) return
    setTab(chosen)
    if (chosen === 0) void chat.refresh()
    else if (chosen === tab) void ofTab.refetch()
  }

  const renew = useEffectEvent(() => {
    if (tab > 0 && chat.me.userId) void ofTab.refetch()
  })
  // A candidate who has applied belongs into one of the tabs, also where nobody heard of him at once.
  useEffect(() => renew(), [dialogs.length])
  // One who has just been answered belongs into another one.
  const isSeen = useInSight()
  useEffect(() => {
    if (isSeen) renew()
  }, [isSeen])

  return (
    <DialogsPage
      back={back}
      head={
        <View style={styles.head}>
          <ScrollView
            horizontal
            showsHorizontalScrollIndicator={false}
            accessibilityRole="tablist"
            style={styles.scroller}
            contentContainerStyle={styles.tabs}>
            {tabs.map((title, status) => {
              const isOn = status === tab
              return (
                <Pressable
                  key={title}
                  accessibilityRole="tab"
                  accessibilityState={{selected: isOn}}
                  style={styles.tab}
                  onPress={() => show(status)}>
                  <Text style={[styles.title, isOn && styles.active]}>{title}</Text>
                  {isOn && <View style={styles.mark} />}
                </Pressable>
              )
            })}
          </ScrollView>
          {rows.length > 0 && (
            <Pressable hitSlop={8} style={styles.fast} onPress={() => navigation.navigate('FastProcessList', {tab})}>
              <Text style={styles.fastText}>快速处理</Text>
            </Pressable>
          )}
        </View>
      }>
      <DialogRows
        rows={rows}
        blank={dialogs.length > 0 && ofTab.blank ? <Blank {...ofTab.blank} /> : undefined}
        draw={dialog => (
          <HrmServerConversationItem
            dialog={dialog}
            onPress={() => navigation.navigate('ChatRoom', {dialog, canSend: tab === 0})}
          />
        )}
        hide={dialog => void mark([dialog], 'hidden')}
      />
    </DialogsPage>
  )
}

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  head: {
    minHeight: scaleSize(48),
    flexDirection: 'row',
    alignItems: 'center',
    gap: scaleSize(12),
    paddingRight: scaleSize(16),
    paddingBottom: scaleSize(2),
  },
  scroller: {flexGrow: 1, flexShrink: 1},
  tabs: {minHeight: scaleSize(46), paddingLeft: scaleSize(16), gap: scaleSize(20)},
  tab: {height: '100%', justifyContent: 'center', alignItems: 'center'},
  title: {zIndex: 1, fontSize: scaleSize(15), color: colours.content},
  active: {fontSize: scaleSize(20), fontWeight: 'bold', color: colours.chatTitle},
  mark: {
    position: 'absolute',
    bottom: scaleSize(10),
    width: scaleSize(35),
    height: scaleSize(8),
    borderRadius: scaleSize(4),
    backgroundColor: faded(colours.recruiting, 0.45),
  },
  fast: {
    paddingHorizontal: scaleSize(10),
    paddingVertical: scaleSize(5),
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: colours.chatTitle,
    borderRadius: scaleSize(15),
  },
  fastText: {fontSize: scaleSize(14), color: colours.chatTitle},
})
