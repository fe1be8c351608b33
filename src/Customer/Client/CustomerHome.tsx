import {useEffect, useEffectEvent, useState} from 'react'
import {Image, Keyboard, StyleSheet, View} from 'react-native'
import {ChatImages} from '../../chat/images'
import {sendPicked} from '../../chat/media'
import {ConfirmSheet} from '../../chat/parts/ConfirmSheet'
import {TopBar} from '../../chat/parts/TopBar'
import {ImMessageType as Type} from '../../chat/records'
import {useChat, useMessages} from '../../chat/room'
import {Product} from '../../chat/talk/cards'
import {dial} from '../../chat/talk/dial'
import {Talk} from '../../chat/talk/Talk'
import {useBack, useIsHere, useLogin, useInSight} from '../../hostpage/hooks'
import {useOnce} from '../../tasks/useOnce'
import {Blank} from '../../ui/Blank'
import {colours} from '../../ui/colours'
import {useDrawer} from '../../ui/overlays/drawers'
import {useOverlays} from '../../ui/overlays/overlays'
import {useCover} from '../../ui/overlays/waiting'
import {Pressable} from '../../ui/Press'
import {phoneDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import type {Level} from './api'
import {clientChat, CustomerApi, service, toast, useService} from './clientChat'
import {ClientMessage} from './ClientMessage'
import {CustomerEvaluationDrawer} from './CustomerEvaluationDrawer'
import {CustomerQuickEntry} from './CustomerQuickEntry'
import type {ClientLaunch, ProductCard} from './launch'
import {useClientNavigation} from './navigation'

const {profile, me} = clientChat

/** A customer asks the service. */
export function CustomerHome() {
  const navigation = useClientNavigation()
  const back = useBack()
  const overlays = useOverlays()
  const cover = useCover()
  const isHere = useIsHere()
  const isSeen = useInSight()
  const [offered, setOffered] = useState<ProductCard>()
  /** It was sent or put away, and another page's login doesn't bring it back. */
  const [settled, setSettled] = useState<ProductCard>()
  const card = offered === settled ? undefined : offered
  const {title, phase, absence, isOffering} = useService(now => now)
  const dialog = useChat(({open}) => open) ?? profile.only!
  const isEmpty = useMessages(dialog).length === 0
  const hasChannel = me.useSession(({channelNo}) => channelNo !== '')
  const isConnecting = useChat(({connection}) => connection === 'connecting')

  useLogin<ClientLaunch>(launch => {
    setOffered(launch.cardInfo)
    service.begin(launch)
  })

  const showPhone = useDrawer<boolean, [number: string]>((answer, number) => (
    <ConfirmSheet title="紧急客服联系电话" text={number} deeds={[['拨打电话', () => answer(true)]]} close={() => answer()} />
  ))
  async function callPhone(number: string): Promise<void> {
    Keyboard.dismiss()
    if (await showPhone(number)) dial(number)
  }

  const showNobody = useDrawer<'phone' | 'message', [title: string]>((answer, why) => (
    <ConfirmSheet
      title={why || '当前没有客服在线'}
      text="你的问题是否紧急"
      deeds={[
        ['紧急', () => answer('phone')],
        ['去留言', () => answer('message')],
      ]}
      close={() => answer()}
    />
  ))
  const tellAbsence = useEffectEvent(async (why: string) => {
    Keyboard.dismiss()
    const wanted = await showNobody(why)
    useService.setState({absence: undefined})
    if (wanted === 'message') navigation.navigate('LeaveMessage')
    if (wanted !== 'phone') return
    const reply = await cover(CustomerApi.getServicePhone({channelNo: me.channelNo}), '正在加载中...')
    if (!reply.done) return toast(reply.message)
    if (reply.data) await callPhone(reply.data)
    else toast('暂无紧急电话')
  })
  useEffect(() => {
    if (absence && isSeen) void tellAbsence(absence.why)
  }, [absence, isSeen])

  const showRating = useDrawer<void, [levels: [Level, ...Level[]], sno: string]>((answer, levels, sno) => (
    <CustomerEvaluationDrawer levels={levels} sno={sno} close={() => answer()} />
  ))
  const [rate] = useOnce(async () => {
    if (!clientChat.isUp()) return toast('未连接')
    const {served: sno} = useService.getState()
    if (!sno) return clientChat.note(service.current(), Type.BEFOREINVITE_APPRAISE)
    const {channelNo} = me
    if (!channelNo) return toast('渠道号不存在')
    const asked = [CustomerApi.queryAppraiseByNo(sno), CustomerApi.getStartEvaluteByChannelNo({channelNo})] as const
    const [rated, reply] = await cover(Promise.all(asked), '正在加载中...')
    if (!isHere()) return
    if (!rated.done) return toast(rated.message)
    if (rated.data) return toast('该会话已评价')
    if (!reply.done) return toast(reply.message)
    const [first, ...others] = reply.data
    if (first) void showRating([first, ...others], sno)
    else toast('暂不支持评价')
  })

  function pick(): void {
    if (clientChat.isUp()) void sendPicked(clientChat, 'pictures', dialog, service.isServed)
    else overlays.toast(profile.noLine)
  }

  function offerCard(): void {
    if (card && service.sendCard(card)) setSettled(card)
    else overlays.toast(profile.noLine)
  }

  const {pic, msg, evaluate} = ChatImages.MorePanel
  const waits = isEmpty && (isConnecting || phase === 'asked' || isOffering)
  return (
    <Talk
      dialog={dialog}
      head={<TopBar title={title || '客服'} tellsState back={back} />}
      draw={(message, writeAnew) => <ClientMessage message={message} dialog={dialog} writeAnew={writeAnew} rate={rate} />}
      hint="下拉查看更多历史消息"
      endText="暂无更多历史消息"
      blank={waits ? <Blank waits /> : undefined}
      between={
        <>
          {card && <CardBar card={card} send={offerCard} close={() => setSettled(card)} />}
          {hasChannel && <CustomerQuickEntry callPhone={number => void callPhone(number)} />}
        </>
      }
      send={service.sendText}
      trims
      tools={[
        {name: '图片', icon: pic, act: pick},
        {name: '留言', icon: msg, act: () => navigation.navigate('LeaveMessage')},
        {name: '服务评价', icon: evaluate, act: rate},
      ]}
    />
  )
}

/** The product from whose page the customer comes, offered to be sent. */
const CardBar = ({card: {pic, desc}, send, close}: {card: ProductCard; send: () => void; close: () => void}) => (
  <View style={styles.card}>
    <Product pic={pic} desc={desc} rows={1} />
    <Pressable style={styles.sendCard} onPress={send}>
      <Text style={styles.sendText}>发给客服</Text>
    </Pressable>
    <Pressable accessibilityLabel="关闭卡片" hitSlop={8} style={styles.close} onPress={close}>
      <Image source={ChatImages.Common.close} style={styles.closeIcon} />
    </Pressable>
  </View>
)

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    alignItems: 'flex-end',
    // The cross stands above the button, also where there is no picture.
    minHeight: scaleSize(92),
    gap: scaleSize(12),
    margin: scaleSize(12),
    marginBottom: 0,
    padding: scaleSize(14),
    borderRadius: scaleSize(10),
    backgroundColor: colours.white,
  },
  sendCard: {
    width: scaleSize(74),
    height: scaleSize(28),
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: scaleSize(14),
    backgroundColor: colours.main,
  },
  sendText: {fontSize: scaleSize(13), color: colours.white},
  close: {position: 'absolute', top: scaleSize(8), right: scaleSize(8)},
  closeIcon: {width: scaleSize(20), height: scaleSize(20)},
})
