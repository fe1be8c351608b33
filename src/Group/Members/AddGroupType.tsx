import {Fragment, useState} from 'react'
import {Image, ScrollView, StyleSheet, View} from 'react-native'
import {useLeave} from '../../hostpage/hooks'
import {useOnce} from '../../tasks/useOnce'
import {colours} from '../../ui/colours'
import {AboveKeyboard} from '../../ui/keyboard'
import {useOverlays} from '../../ui/overlays/overlays'
import {Pressable} from '../../ui/Press'
import {Card} from '../../ui/Row'
import {phoneDesign} from '../../ui/scale'
import {Input, Text} from '../../ui/Text'
import {GroupImages} from '../assets/images'
import {GroupNavBar} from '../Components/GroupNavBar'
import {joinModes, type Group} from '../group'
import {useChange, useGroup, useGroupPage} from '../page'

const modes: [mode: number, text: string][] = [
  [joinModes.free, '任何人都可入群'],
  [joinModes.approved, '需要群主或管理员验证'],
  [joinModes.question, '需要正确回答问题'],
  [joinModes.closed, '不允许任何人入群'],
]

type Rules = Pick<Group, 'joinMode' | 'question' | 'answer'>

/** How others may join the group. */
export function AddGroupType() {
  const page = useGroupPage()
  const group = useGroup(page)
  const leave = useLeave()
  const {toast} = useOverlays()
  const change = useChange(page)
  // What the user leaves alone follows the group, which others change too.
  const [edited, setEdited] = useState<Partial<Rules>>({})
  const edit = (rules: Partial<Rules>) => setEdited(now => ({...now, ...rules}))
  const {joinMode, question, answer}: Partial<Rules> = {...group, ...edited}

  const [save] = useOnce(async () => {
    if (!group || !joinMode) return
    const {formBad, formGood} = GroupImages.Group
    if (joinMode === joinModes.question && (!question || !answer)) return toast('请设置问题和答案', {icon: formBad})
    // What stands here may be old. Whoever leaves it alone doesn't undo what another administrator has changed.
    if (Object.keys(edited).length === 0) return leave()
    const changes = {joinMode, question, answer}
    const saved = page.api.updateJoinMode({...changes, teamId: group.teamId})
    // The group doesn't tell its question.
    const isSaved = (now: Group) => joinMode !== joinModes.question && now.joinMode === joinMode
    if (!(await change(saved, isSaved, changes))) return
    toast('设置成功', {icon: formGood})
    leave()
  })

  const questions = (
    <View style={styles.questions}>
      <Text style={styles.label}>问题</Text>
      <Input
        style={styles.input}
        placeholder="请填写问题"
        placeholderTextColor={colours.tips}
        value={question}
        onChangeText={text => edit({question: text})}
      />
      <Text style={styles.label}>答案</Text>
      <Input
        multiline
        style={[styles.input, styles.answer]}
        maxLength={30}
        placeholder="请填写答案（30字以内）"
        placeholderTextColor={colours.tips}
        value={answer}
        onChangeText={text => edit({answer: text})}
      />
    </View>
  )

  return (
    <AboveKeyboard style={styles.screen}>
      <GroupNavBar title="加群方式" leftDescribe="管理群" rightButton="确定" handleRightBtn={save} />
      <ScrollView keyboardShouldPersistTaps="handled">
        <Card>
          {modes.map(([mode, text]) => {
            const chosen = mode === joinMode
            return (
              <Fragment key={mode}>
                <Pressable
                  touch="row"
                  accessibilityRole="radio"
                  aria-checked={chosen}
                  style={styles.mode}
                  onPress={() => edit({joinMode: mode})}>
                  <Image source={chosen ? GroupImages.Group.checked : GroupImages.Group.check} style={styles.check} />
                  <Text style={styles.text}>{text}</Text>
                  {mode === joinModes.question && <Text style={styles.own}>自定义</Text>}
                </Pressable>
                {mode === joinModes.question && chosen && questions}
                {mode === joinModes.question && (
                  <Text style={styles.note}>系统自动判断，回答正确的直接入群，回答不正确的将自动忽略。</Text>
                )}
              </Fragment>
            )
          })}
        </Card>
      </ScrollView>
    </AboveKeyboard>
  )
}

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  screen: {flex: 1, backgroundColor: colours.screen},
  mode: {
    minHeight: scaleSize(52),
    paddingVertical: scaleSize(8),
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: scaleSize(16),
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: colours.line,
  },
  check: {width: scaleSize(20), height: scaleSize(20), marginRight: scaleSize(12)},
  text: {flex: 1, fontSize: scaleSize(16), color: colours.title},
  own: {fontSize: scaleSize(14), color: colours.content},
  questions: {paddingHorizontal: scaleSize(16), paddingBottom: scaleSize(12)},
  label: {marginBottom: scaleSize(6), fontSize: scaleSize(14), color: colours.content},
  input: {
    minHeight: scaleSize(40),
    marginBottom: scaleSize(12),
    paddingHorizontal: scaleSize(12),
    paddingVertical: scaleSize(8),
    borderRadius: scaleSize(8),
    backgroundColor: colours.screen,
    fontSize: scaleSize(15),
    color: colours.title,
  },
  answer: {minHeight: scaleSize(72), marginBottom: 0, textAlignVertical: 'top'},
  note: {
    paddingHorizontal: scaleSize(16),
    paddingBottom: scaleSize(14),
    fontSize: scaleSize(12),
    lineHeight: scaleSize(18),
    color: colours.content,
  },
})
