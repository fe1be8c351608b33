import {Image, StyleSheet, View} from 'react-native'
import {contentOf} from '../../chat/content'
import {ChatImages} from '../../chat/images'
import {amend} from '../../chat/messages'
import type {ImMessageRecord} from '../../chat/records'
import {useOnce} from '../../tasks/useOnce'
import {wordOf} from '../../text/json'
import {colours} from '../../ui/colours'
import {useWaiting} from '../../ui/overlays/waiting'
import {Pressable} from '../../ui/Press'
import {phoneDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {knowledgeIn} from './api'
import {clientChat, CustomerApi, service, toast, useService} from './clientChat'
import {isPerson} from './reception'

/** What others have asked: a tap asks it too. While a person serves, the list only stands there. */
export function CustomerStochasticProblem({message}: {message: ImMessageRecord}) {
  const content = contentOf(message)
  const questions = knowledgeIn(content.question ?? content.repositorys)
  const rests = useService(({phase}) => isPerson(phase))
  const waitFor = useWaiting()

  const [renew, busy] = useOnce(async () => {
    // The robot's questions are about what the customer has written.
    const keyword = wordOf(content.content) || undefined
    const reply = await waitFor(CustomerApi.repositoryList({channelNo: clientChat.me.channelNo, keyword}))
    if (!reply.done) return toast(reply.message)
    const body = JSON.stringify({...content, question: reply.data})
    const renewed = (list: ImMessageRecord[]) => amend(list, {flowId: message.flowId, body})
    if (reply.data.length > 0) clientChat.change(clientChat.profile.keyOfDialog(service.current()), renewed)
  })

  return (
    <View style={styles.box}>
      <View style={styles.head}>
        <Image source={ChatImages.Service.matter} style={styles.icon} />
        <Text style={styles.title}>猜你想问</Text>
      </View>
      {questions.map(question => (
        <Pressable key={question.id} disabled={rests} style={styles.row} onPress={() => void service.ask(question)}>
          <Text style={styles.question} numberOfLines={1}>
            {question.title}
          </Text>
          <Image source={ChatImages.Common.rightArrow} style={styles.icon} />
        </Pressable>
      ))}
      <Pressable disabled={rests || busy} style={styles.renew} onPress={renew}>
        <Image source={ChatImages.Service.refurbish} style={styles.icon} />
        <Text style={styles.link}>换一批</Text>
      </Pressable>
    </View>
  )
}

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  box: {
    width: scaleSize(290),
    margin: scaleSize(12),
    paddingHorizontal: scaleSize(14),
    borderRadius: scaleSize(12),
    backgroundColor: colours.white,
  },
  head: {height: scaleSize(46), flexDirection: 'row', alignItems: 'center', gap: scaleSize(6)},
  icon: {width: scaleSize(18), height: scaleSize(18)},
  title: {fontSize: scaleSize(16), fontWeight: 'bold', color: colours.title},
  row: {
    minHeight: scaleSize(44),
    flexDirection: 'row',
    alignItems: 'center',
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: colours.line,
  },
  question: {flex: 1, fontSize: scaleSize(15), color: colours.title},
  renew: {
    height: scaleSize(44),
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: scaleSize(6),
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: colours.line,
  },
  link: {fontSize: scaleSize(14), color: colours.main},
})
