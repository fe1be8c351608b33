import {Image, StyleSheet, View} from 'react-native'
import {contentOf} from '../../chat/content'
import {ChatImages} from '../../chat/images'
import {ImMessageType as Type, type ImMessageRecord, type ImSessionRecord} from '../../chat/records'
import {Bubble} from '../../chat/talk/Bubble'
import {MessageBody} from '../../chat/talk/MessageBody'
import {RecallTip} from '../../chat/talk/RecallTip'
import {ServiceNotice} from '../../chat/talk/ServiceNotice'
import {colours} from '../../ui/colours'
import {Pressable} from '../../ui/Press'
import {phoneDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {knowledgeIn} from './api'
import {clientChat, service, useService} from './clientChat'
import {CustomerStochasticProblem} from './CustomerStochasticProblem'

type Props = {
  message: ImMessageRecord
  dialog: ImSessionRecord
  writeAnew: (text: string) => void
  rate: () => void
}

/** A row of the talk with the service, as the customer sees it. */
export function ClientMessage({message, dialog, writeAnew, rate}: Props) {
  const me = clientChat.me.useSession(now => now)
  const agent = useService(({agents}) => agents[message.fid ?? ''])
  const {type, ftype} = message

  switch (type) {
    case Type.WITHDRAWAL_MESSAGE:
      return <RecallTip message={message} partner={agent?.name} writeAnew={writeAnew} />
    case Type.PERSONNEL_RECEPTION:
    case Type.QUEUE_NUMBER:
    case Type.END_SESSION:
    case Type.INVITE_APPRAISE:
    case Type.BEFOREINVITE_APPRAISE:
    case Type.INVITE_APPRAISESUCCESS:
      return <ServiceNotice message={message} reconnect={service.call} rate={rate} />
    case Type.QUESTION_BOX:
      return <CustomerStochasticProblem message={message} />
  }
  const content = contentOf(message)
  const answers = knowledgeIn(content.repositorys)
  if (type === Type.ROBOT_MESSAGE && ftype !== 0 && answers.length > 1) return <CustomerStochasticProblem message={message} />
  if (!String(type).startsWith('1000')) return null

  // The robot knows nothing about the question, which it repeats.
  const isLost = type === Type.ROBOT_MESSAGE && ftype !== 0 && Boolean(content.repositorys) && answers.length === 0
  return (
    <View>
      <Bubble message={message} dialog={dialog} photo={message.favatar || (ftype === 0 ? me.avatarUrl : agent?.photo)}>
        <MessageBody message={isLost ? {...message, type: Type.ROBOT_NOREQUESTMESSAGE} : message} />
      </Bubble>
      {message.showAppraise && <Judgement message={message} />}
    </View>
  )
}

/** Whether an answer out of the knowledge base has helped. It is judged once. */
function Judgement({message}: {message: ImMessageRecord}) {
  const {fingerDown, fingerDownActive, fingerUp, fingerUpActive} = ChatImages.Service
  const {appraise} = message
  const choice = (name: string, isUseful: boolean) => {
    const isChosen = appraise === (isUseful ? 1 : 2)
    if (appraise && !isChosen) return null
    const icon = isUseful ? (isChosen ? fingerUpActive : fingerUp) : isChosen ? fingerDownActive : fingerDown
    return (
      <Pressable disabled={isChosen} hitSlop={8} style={styles.choice} onPress={() => void service.judge(message, isUseful)}>
        <Image source={icon} style={styles.finger} />
        <Text style={[styles.choiceName, isChosen && styles.chosen]}>{name}</Text>
      </Pressable>
    )
  }
  return (
    <View style={styles.judgement}>
      {choice('没用', false)}
      {choice('有用', true)}
    </View>
  )
}

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  judgement: {flexDirection: 'row', gap: scaleSize(20), paddingLeft: scaleSize(62), paddingBottom: scaleSize(8)},
  choice: {flexDirection: 'row', alignItems: 'center', gap: scaleSize(4)},
  finger: {width: scaleSize(18), height: scaleSize(18)},
  choiceName: {fontSize: scaleSize(13), color: colours.answer},
  chosen: {color: colours.chosenAnswer},
})
