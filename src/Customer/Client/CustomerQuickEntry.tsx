import {useEffect, useState} from 'react'
import {Animated, Easing, Linking, ScrollView, StyleSheet} from 'react-native'
import {nativeDriver} from '../../device/host'
import {useIsHere} from '../../hostpage/hooks'
import {useAnswer} from '../../http/useAnswer'
import {useOnce} from '../../tasks/useOnce'
import {colours} from '../../ui/colours'
import {useOverlays} from '../../ui/overlays/overlays'
import {useCover} from '../../ui/overlays/waiting'
import {Pressable} from '../../ui/Press'
import {phoneDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import type {QuickEntry} from './api'
import {clientChat, CustomerApi, service, useService} from './clientChat'
import {isPerson} from './reception'

const host = /^((\d{1,3}\.){3}\d{1,3}|localhost|([\w-]+\.)*[\w-]+\.[a-z]{1,6})(:\d{1,5})?([/?#]\S*)?$/i

/** The web page that a written address means; nothing where it is none. Without a scheme it is one all the same. */
export function pageAt(written: string): string | undefined {
  const [, scheme = '', rest = ''] = /^(?:([a-z][a-z\d+.-]*):\/\/)?(.*)$/i.exec(written) ?? []
  if (!host.test(rest) || !['', 'http', 'https', 'ftp'].includes(scheme.toLowerCase())) return undefined
  return scheme ? written : `https://${written}`
}

/** The channel's shortcuts, in a row over the input. */
export function CustomerQuickEntry({callPhone}: {callPhone: (number: string) => void}) {
  const overlays = useOverlays()
  const cover = useCover()
  const isHere = useIsHere()
  const channelNo = clientChat.me.useSession(now => now.channelNo)
  const entries = useAnswer(['quick entries', channelNo], () => CustomerApi.getQuickEntryList({channelNo}))

  async function askKnown(id: string): Promise<void> {
    const unknown = '发送失败，请联系客服处理'
    if (!/^\d+$/.test(id)) return overlays.toast(unknown)
    const reply = await cover(CustomerApi.getKnowledgeById({id}), '正在加载中...')
    if (!isHere()) return
    if (!reply.done) overlays.toast(reply.message)
    else if (reply.data) service.askAtOnce({...reply.data, id: Number(id)})
    else overlays.toast(unknown)
  }

  const [open] = useOnce(async ({entryType, entryValue}: QuickEntry) => {
    if (entryType === 1 && !isPerson(useService.getState().phase)) service.call()
    if (entryType === 2) await askKnown(entryValue)
    if (entryType === 3) {
      const page = pageAt(entryValue)
      if (page) await Linking.openURL(page).catch(() => overlays.toast('页面地址出错了，请检查'))
      else overlays.toast('页面地址出错了，请检查')
    }
    if (entryType === 4) callPhone(entryValue)
  })

  const hasCome = Boolean(entries.data?.length)
  const [arrival] = useState(() => new Animated.Value(0))
  useEffect(() => {
    if (hasCome)
      Animated.timing(arrival, {toValue: 1, duration: 500, easing: Easing.linear, useNativeDriver: nativeDriver}).start()
  }, [arrival, hasCome])
  const from = arrival.interpolate({inputRange: [0, 1], outputRange: [36, 0]})

  if (entries.isError || entries.data?.length === 0) return null
  return (
    <Animated.View style={[styles.bar, {opacity: arrival, transform: [{translateX: from}]}]}>
      <ScrollView
        horizontal
        showsHorizontalScrollIndicator={false}
        contentContainerStyle={styles.row}
        keyboardShouldPersistTaps="handled">
        {entries.data?.map(entry => (
          <Pressable key={entry.id} hitSlop={{top: 8, bottom: 8}} style={styles.entry} onPress={() => open(entry)}>
            <Text style={styles.title} numberOfLines={1}>
              {entry.entryTitle}
            </Text>
          </Pressable>
        ))}
      </ScrollView>
    </Animated.View>
  )
}

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  bar: {height: scaleSize(52)},
  row: {alignItems: 'center', gap: scaleSize(8), paddingHorizontal: scaleSize(16)},
  entry: {
    maxWidth: scaleSize(131),
    height: scaleSize(32),
    justifyContent: 'center',
    paddingHorizontal: scaleSize(14),
    borderRadius: scaleSize(16),
    backgroundColor: colours.white,
  },
  title: {fontSize: scaleSize(13), color: colours.title},
})
