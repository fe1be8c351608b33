import {useEffect} from 'react'
import {StyleSheet, View} from 'react-native'
import {TopBar} from '../../chat/parts/TopBar'
import {isOfSystem, type ImSessionRecord} from '../../chat/records'
import {RecruitingTalk} from '../../chat/recruiting/RecruitingTalk'
import {useRoom} from '../../chat/room'
import {useDialog} from '../../chat/talk/Conversation'
import {ExchangedPhone} from '../../chat/talk/ExchangedPhone'
import {useBack, useLogin} from '../../hostpage/hooks'
import {colours} from '../../ui/colours'
import {Pressable} from '../../ui/Press'
import {phoneDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {askForStatus} from './candidateStatus'
import {HrmServerCandidateBar} from './HrmServerCandidateBar'
import {HrmServerPersonCard} from './HrmServerPersonCard'
import {useRecruiterParams} from './navigation'

type Props = {dialog: ImSessionRecord; canSend: boolean}

/** A recruiter's talk with a candidate, or what the system has told him. */
export function HrmServerChatRoom({dialog: opened, canSend}: Props) {
  const {chat} = useRoom()
  const dialog = useDialog(opened)
  const back = useBack()
  const isSystem = isOfSystem(dialog)

  useLogin(() => askForStatus(opened))
  // Nothing half written stays, also where the host opens another dialog.
  const {sid} = opened
  useEffect(() => () => chat.draft({sid}, ''), [chat, sid])

  return (
    <RecruitingTalk
      dialog={opened}
      head={
        <>
          <TopBar
            title={dialog.fname ?? ''}
            about={isSystem ? undefined : dialog.channelName}
            tellsState={!isSystem}
            back={back}
          />
          {dialog.fRole === 0 && <HrmServerCandidateBar dialog={dialog} />}
        </>
      }
      card={content => <HrmServerPersonCard content={content} />}
      exchange={message => ((message.isAgree ?? 0) > 1 ? <ExchangedPhone message={message} name={dialog.fname} /> : undefined)}
      instead={canSend ? undefined : <NoSession />}
    />
  )
}

function NoSession() {
  const {chat, look} = useRoom()
  return (
    <View style={styles.none}>
      <Text style={styles.text}>如需发送消息请发起会话</Text>
      <Pressable style={[styles.start, {backgroundColor: look.accent}]} onPress={() => chat.profile.toast('该功能暂未开放！')}>
        <Text style={styles.startName}>发起会话</Text>
      </Pressable>
    </View>
  )
}

export const ChatRoom = () => <HrmServerChatRoom {...useRecruiterParams<'ChatRoom'>()} />

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  none: {flex: 1, alignItems: 'center', gap: scaleSize(20), paddingTop: scaleSize(36)},
  text: {fontSize: scaleSize(14), color: colours.content},
  start: {
    width: scaleSize(212),
    height: scaleSize(44),
    borderRadius: scaleSize(12),
    alignItems: 'center',
    justifyContent: 'center',
  },
  startName: {fontSize: scaleSize(16), color: colours.white},
})
