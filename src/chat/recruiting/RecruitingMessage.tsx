import type {ReactElement} from 'react'
import {Image, StyleSheet, View} from 'react-native'
import {textOf} from '../../text/json'
import {colours} from '../../ui/colours'
import {phoneDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {useTimed} from '../../ui/useTimed'
import {contentOf} from '../content'
import {ChatImages} from '../images'
import {ImMessageType as Type, results, type ImMessageRecord, type ImSessionRecord} from '../records'
import {useRoom} from '../room'
import {Bubble} from '../talk/Bubble'
import {MessageBody} from '../talk/MessageBody'
import {RecallTip} from '../talk/RecallTip'
import {dayLabel} from './dayLabel'

type Props = {
  message: ImMessageRecord
  dialog: ImSessionRecord
  writeAnew: (text: string) => void
  /** whom or what the two talk about, as this side sees it */
  card: (content: Record<string, unknown>) => ReactElement
  /** what stands in place of the bubble of an exchange of numbers; nothing leaves the bubble there */
  exchange: (message: ImMessageRecord) => ReactElement | null | undefined
  /** what the service tells of its sessions */
  notice?: ReactElement
}

const failures: number[] = [Type.COMMISSION_UNPAID, Type.RECOMMEND_FAILED]

/** A row of a dialog between recruiter and candidate. */
export function RecruitingMessage({message, dialog, writeAnew, card, exchange, notice}: Props) {
  const {chat} = useRoom()
  const {type, ftype, fid, createTime} = message
  const content = contentOf(message)
  const isCandidate = ftype === 0
  const name = isCandidate ? dialog.fname : dialog.toName
  /** What the system tells has its time above it. */
  const told = (notice: ReactElement) => (
    <View>
      {fid === '0' && <Time of={createTime} />}
      {notice}
    </View>
  )

  if (type === Type.WITHDRAWAL_MESSAGE) return <RecallTip message={message} partner={name} writeAnew={writeAnew} />
  if (type === Type.RECOMMEND_TALENTS || type === Type.RESUME_RECOMMEND) return told(card(content))
  if (type === Type.SYSTEM_MESSAGE) {
    return told(
      <View style={styles.card}>
        <Text style={styles.title}>{textOf(content.title)}</Text>
        <Text style={styles.words}>{textOf(content.body)}</Text>
      </View>,
    )
  }
  if (results.includes(type)) {
    const texts = chat.profile.ftype === 1 ? content.recruiterText : content.recommendText
    const {inlineMsgError, inlineMsgSuccess} = ChatImages.ChatWindow
    return told(
      <View style={styles.result}>
        <Image source={failures.includes(type) ? inlineMsgError : inlineMsgSuccess} style={styles.icon} />
        <Text style={styles.words}>{textOf(texts)}</Text>
      </View>,
    )
  }
  const exchanged = type === Type.EXCHANGE_PHONE ? exchange(message) : undefined
  if (exchanged !== undefined) return exchanged ?? <View />
  if (!String(type).startsWith('100')) return notice ?? <View />

  return (
    <View>
      <Time of={createTime} />
      <Bubble
        message={message}
        dialog={dialog}
        photo={isCandidate ? dialog.favatar : dialog.toAvatar}
        gender={isCandidate && chat.profile.ftype === 1 ? dialog.fgender : undefined}
        name={name ?? ''}>
        <MessageBody message={message} />
      </Bubble>
    </View>
  )
}

const Time = ({of}: {of: string | number | undefined}) => <Text style={styles.time}>{useTimed(() => dayLabel(of))}</Text>

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  time: {
    paddingTop: scaleSize(12),
    paddingBottom: scaleSize(4),
    textAlign: 'center',
    fontSize: scaleSize(12),
    color: colours.grey,
  },
  card: {
    marginHorizontal: scaleSize(16),
    marginVertical: scaleSize(8),
    padding: scaleSize(16),
    gap: scaleSize(10),
    borderRadius: scaleSize(12),
    backgroundColor: colours.white,
  },
  title: {fontSize: scaleSize(16), fontWeight: 'bold', color: colours.chatTitle},
  words: {flexShrink: 1, fontSize: scaleSize(12), lineHeight: scaleSize(18), color: colours.chatTitle},
  result: {
    flexDirection: 'row',
    justifyContent: 'center',
    alignItems: 'center',
    gap: scaleSize(5),
    paddingHorizontal: scaleSize(24),
    paddingVertical: scaleSize(10),
  },
  icon: {width: scaleSize(16), height: scaleSize(16)},
})
