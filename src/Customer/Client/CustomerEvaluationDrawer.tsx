import {useState} from 'react'
import {Image, ScrollView, StyleSheet, View} from 'react-native'
import {ChatImages} from '../../chat/images'
import {ChatSheet} from '../../chat/parts/ChatSheet'
import {Choice} from '../../chat/parts/Choice'
import {ImMessageType as Type} from '../../chat/records'
import {settled} from '../../http/settled'
import {useOnce} from '../../tasks/useOnce'
import {colours} from '../../ui/colours'
import {Pressable} from '../../ui/Press'
import {phoneDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import type {Level} from './api'
import {clientChat, CustomerApi, service, toast} from './clientChat'

/** How content the customer is with the service: stars, words, and whether it helped. */
export function CustomerEvaluationDrawer({levels, sno, close}: {levels: [Level, ...Level[]]; sno: string; close: () => void}) {
  const [chosen, setChosen] = useState(levels.at(-1)!)
  const [said, setSaid] = useState<string[]>([])
  const [solved, setSolved] = useState(true)

  function choose(level: Level): void {
    if (level.level !== chosen.level) setSaid([])
    setChosen(level)
  }

  const toggle = (tag: string) => setSaid(said.includes(tag) ? said.filter(other => other !== tag) : [...said, tag])

  const [submit, busy] = useOnce(async () => {
    const appraise = chosen.tags.filter(tag => said.includes(tag)).join(',')
    if (chosen.isRequired && !appraise) return toast('请选择评价标签')
    const {userId} = clientChat.me
    const rating = {
      appraise,
      levelDescription: chosen.description,
      sno,
      starLevel: String(chosen.level),
      solved: chosen.hintProblem ? (solved ? 1 : 0) : null,
    } as const
    const isRated = async () => Boolean((await CustomerApi.queryAppraiseByNo(sno)).data)
    const reply = await settled(CustomerApi.saveAppraise(rating), isRated)
    if (clientChat.me.userId !== userId) return
    toast(reply.done ? '评价成功，感谢您的支持' : reply.message)
    if (reply.done) clientChat.note(service.current(), Type.INVITE_APPRAISESUCCESS)
    else if (reply.lost) return
    close()
  })

  return (
    <ChatSheet centred title="服务评价" close={close}>
      <View style={styles.stars}>
        {levels.map(level => (
          <Pressable
            key={level.level}
            accessibilityRole="radio"
            accessibilityState={{selected: level.level === chosen.level}}
            accessibilityLabel={`${level.level}星`}
            onPress={() => choose(level)}>
            <Image
              source={level.level <= chosen.level ? ChatImages.Service.startYellowTcon : ChatImages.Service.startGrayIcon}
              style={styles.star}
            />
          </Pressable>
        ))}
      </View>
      <Text style={styles.description}>{chosen.description}</Text>
      <ScrollView style={styles.all} contentContainerStyle={styles.tags}>
        {chosen.tags.map(tag => (
          <Pressable
            key={tag}
            accessibilityRole="checkbox"
            accessibilityState={{checked: said.includes(tag)}}
            style={[styles.tag, said.includes(tag) && styles.on]}
            onPress={() => toggle(tag)}>
            <Text style={[styles.tagName, said.includes(tag) && styles.onName]}>{tag}</Text>
          </Pressable>
        ))}
      </ScrollView>
      {chosen.hintProblem && (
        <>
          <Text style={styles.question}>客服是否已解决了您的问题？</Text>
          <View style={styles.answers}>
            <Choice name="已解决" isOn={solved} choose={() => setSolved(true)} />
            <Choice name="未解决" isOn={!solved} choose={() => setSolved(false)} />
          </View>
        </>
      )}
      <Pressable disabled={busy} style={[styles.submit, busy && styles.busy]} onPress={submit}>
        <Text style={styles.submitText}>提交</Text>
      </Pressable>
    </ChatSheet>
  )
}

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  stars: {flexDirection: 'row', gap: scaleSize(14), marginTop: scaleSize(16)},
  star: {width: scaleSize(36), height: scaleSize(36)},
  description: {marginTop: scaleSize(10), fontSize: scaleSize(14), color: colours.rating},
  all: {maxHeight: scaleSize(190), flexGrow: 0, marginTop: scaleSize(20)},
  tags: {flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', gap: scaleSize(10)},
  tag: {
    paddingHorizontal: scaleSize(16),
    paddingVertical: scaleSize(8),
    borderRadius: scaleSize(16),
    backgroundColor: colours.screen,
  },
  on: {backgroundColor: colours.marked},
  tagName: {fontSize: scaleSize(14), color: colours.title},
  onName: {color: colours.main},
  question: {marginTop: scaleSize(24), fontSize: scaleSize(15), color: colours.title},
  answers: {flexDirection: 'row', gap: scaleSize(32), marginTop: scaleSize(12)},
  submit: {
    width: scaleSize(255),
    height: scaleSize(48),
    marginTop: scaleSize(28),
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: scaleSize(10),
    backgroundColor: colours.main,
  },
  busy: {opacity: 0.4},
  submitText: {fontSize: scaleSize(16), color: colours.white},
})
