import {useEffect, useEffectEvent, useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {on} from '../../device/host'
import {showToast} from '../../device/showToast'
import {useIsSeen} from '../../hostpage/hooks'
import type {Answer} from '../../http/envelope'
import {settled} from '../../http/settled'
import {askAgain, useAnswer} from '../../http/useAnswer'
import {createLock} from '../../tasks/lock'
import {useOnce} from '../../tasks/useOnce'
import {Blank} from '../../ui/Blank'
import {colours} from '../../ui/colours'
import {List} from '../../ui/lists/List'
import {closeOpenRow} from '../../ui/lists/openRow'
import {Refresh} from '../../ui/lists/Refresh'
import {SwipeRow, type SwipeAction} from '../../ui/lists/SwipeRow'
import {useOverlays} from '../../ui/overlays/overlays'
import {useWaiting} from '../../ui/overlays/waiting'
import {phoneDesign} from '../../ui/scale'
import {GroupImages} from '../assets/images'
import {GroupNavBar} from '../Components/GroupNavBar'
import {useGroupNavigation} from '../navigation'
import {useGroupPage, useRights} from '../page'
import {NoticeCard} from './NoticeCard'
import {lastIdIn, noticesChanged, noticesIn, noticesKey, type Notice} from './notices'
import {letSign, mustBeSigned} from './noticeView'

/** A group's notices. Its owner and administrators write, pin and delete them. */
export function GroupNotice() {
  const page = useGroupPage()
  const {api, launch} = page
  const navigation = useGroupNavigation()
  const isSeen = useIsSeen()
  const {toast} = useOverlays()
  const waitFor = useWaiting()
  const mayWrite = useRights(page)('writeNotices')
  const [changing] = useState(createLock)
  const [pulled, setPulled] = useState(false)

  const list = useAnswer(noticesKey(page, 'list'), () => api.allGroupNotice(launch.chatId))
  const notices = noticesIn(list.data)

  // What is on screen stays there, and only a word says that it may be old.
  const tellFailure = useEffectEvent(() => {
    if (list.isRefetchError && isSeen()) toast(list.error.message)
  })
  useEffect(() => tellFailure(), [list.errorUpdatedAt])

  const seen = list.isSuccess
  useEffect(() => {
    const {userName, userId, chatId: groupId} = launch
    if (seen) void api.clearNoticeHint({userName, groupId, userId})
  }, [seen, api, launch])
  useEffect(() => on('refreshEventEmitter', () => noticesChanged(page)), [page])
  // The settings below show the last notice, and somebody may have written another one.
  useEffect(() => () => askAgain(noticesKey(page, 'last')), [page])

  const [open] = useOnce(async (notice: Notice) => {
    if (!mustBeSigned(notice)) navigation.navigate('GroupNoticeDetail', {noticeId: notice.id})
    else if (!(await waitFor(letSign(page, notice, isSeen)))) toast('请求失败')
  })

  /**
   * Several notices may change at once, each of them once at a time. Where the answer is lost, the list tells whether it
   * was done: `isMade` gets what has become of the notice.
   */
  const change = ({id}: Notice, ask: () => Promise<Answer>, isMade: (now?: Notice) => boolean, success: string) =>
    void changing.run(String(id), async () => {
      const isThere = async () => isMade(noticesIn((await list.refetch()).data).find(notice => notice.id === id))
      const {done, lost, message} = await settled(waitFor(ask()), isThere)
      // The list may say the same, and the page says it once.
      if (lost && !done) toast(message)
      else showToast(done ? success : message)
      noticesChanged(page)
    })

  const pin = (notice: Notice) => {
    const top = notice.top ? 0 : 1
    const ask = () => api.updateGroupNoticeTop({id: notice.id, top, groupId: notice.groupId || launch.chatId})
    change(notice, ask, now => now?.top === top, top ? '置顶成功' : '取消置顶成功')
  }
  const remove = (notice: Notice) =>
    change(
      notice,
      () => api.deleteGroupNoticeById({id: notice.id, userName: launch.userName}),
      now => !now,
      '删除成功',
    )

  const actionsFor = (notice: Notice): SwipeAction[] => [
    {label: notice.top ? '取消置顶' : '置顶', colour: colours.main, icon: GroupImages.Group.groupTop, act: () => pin(notice)},
    {label: '删除', colour: colours.remove, icon: GroupImages.Group.groupDelete, act: () => remove(notice)},
  ]

  const write = () => navigation.navigate('GroupNoticeEditor', {newest: list.data === undefined ? undefined : lastIdIn(notices)})

  async function refresh() {
    setPulled(true)
    await list.refetch()
    setPulled(false)
  }

  function draw(notice: Notice) {
    const card = (
      <NoticeCard
        notice={notice}
        onPress={() => open(notice)}
        showReaders={() => navigation.navigate('GroupNoticeDetailList', {afficheId: notice.id})}
      />
    )
    return mayWrite ? <SwipeRow actions={actionsFor(notice)}>{card}</SwipeRow> : card
  }

  return (
    <View style={styles.screen}>
      <GroupNavBar
        title="群公告"
        rightImgUrl={mayWrite ? GroupImages.Common.navAdd : undefined}
        rightLabel="写公告"
        handleRightBtn={write}
      />
      {list.isPending ? (
        <Blank waits />
      ) : list.data === undefined ? (
        <Blank failed={list.error} again={() => void list.refetch()} />
      ) : (
        <List
          rows={notices}
          keyOf={({id}) => String(id)}
          draw={draw}
          ListEmptyComponent={<Blank text="暂无群公告~" picture={GroupImages.Group.groupEmpty} />}
          contentContainerStyle={styles.list}
          refreshControl={<Refresh refreshing={pulled} onRefresh={refresh} />}
          onScrollBeginDrag={closeOpenRow}
        />
      )}
    </View>
  )
}

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  screen: {flex: 1, backgroundColor: colours.screen},
  list: {paddingVertical: scaleSize(6)},
})
