import {useRef} from 'react'
import {StyleSheet} from 'react-native'
import {TopBar} from '../../chat/parts/TopBar'
import {ImMessageType as Type, robot, type ImSessionRecord} from '../../chat/records'
import {RecruitingTalk} from '../../chat/recruiting/RecruitingTalk'
import {useDialog} from '../../chat/talk/Conversation'
import {ServiceNotice} from '../../chat/talk/ServiceNotice'
import {useBack} from '../../hostpage/hooks'
import {uniqueId} from '../../text/random'
import {colours} from '../../ui/colours'
import {phoneDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {HrmApi} from './api'
import {candidateChat} from './candidateChat'
import {HrmJobCard} from './HrmJobCard'
import {HrmPhoneExchangeCard} from './HrmPhoneExchangeCard'
import {useCandidateParams} from './navigation'

const {profile, me} = candidateChat

/** A candidate's talk with a recruiter, or what the system has told him. */
export function ListHome({dialog: opened}: {dialog: ImSessionRecord}) {
  const dialog = useDialog(opened)
  const back = useBack()
  const mayReconnect = useRef(true)

  /** Once for each opening of the dialog, as soon as somebody hears of it. */
  async function reconnect(): Promise<void> {
    if (!mayReconnect.current) return
    mayReconnect.current = false
    const {userId: fid, userName: fname, avatarUrl: favatar, channelNo} = me
    const reply = await HrmApi.getSnoNumbers({fid, type: 20007, flowId: uniqueId(), channelNo, ftype: 0, fname, favatar})
    if (me.userId !== fid) return
    if (!reply.done) profile.toast(reply.message)
    const {sno = '', welcome = ''} = reply.done ? reply.data : {}
    if (reply.lost || !candidateChat.order('reception', dialog, {sno})) {
      mayReconnect.current = true
      if (!reply.lost) candidateChat.explain(dialog)
      return
    }
    if (welcome) candidateChat.note(dialog, Type.NORMAL_MESSAGE, {content: welcome})
    candidateChat.store.setState(({open}) => (open?.sid === dialog.sid ? {open: {...open, consultation: sno}} : {}))
  }

  function rate(): void {
    if (candidateChat.isUp()) candidateChat.note(dialog, Type.BEFOREINVITE_APPRAISE)
    else profile.toast('未连接')
  }

  return (
    <RecruitingTalk
      dialog={opened}
      head={
        <>
          <TopBar title={dialog.toName || 'HR'} tellsState back={back} />
          {dialog.toCompany ? <Text style={styles.company}>{dialog.toCompany}</Text> : null}
        </>
      }
      card={content => <HrmJobCard content={content} />}
      exchange={message => <HrmPhoneExchangeCard message={message} dialog={dialog} />}
      notice={message =>
        message.type === Type.END_SESSION && message.fid === robot ? undefined : (
          <ServiceNotice message={message} reconnect={() => void reconnect()} rate={rate} />
        )
      }
      trims
    />
  )
}

export const OpenedDialog = () => <ListHome {...useCandidateParams()} />

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  company: {
    minHeight: scaleSize(24),
    textAlign: 'center',
    fontSize: scaleSize(12),
    color: colours.quiet,
    backgroundColor: colours.screen,
  },
})
