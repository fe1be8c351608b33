import {useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {useBack, useLeave} from '../../hostpage/hooks'
import {useStripColours} from '../../hostpage/strips'
import {useAnswer} from '../../http/useAnswer'
import {TitleBar} from '../../office/TitleBar'
import {ChatMembers} from '../../people/ChatMembers'
import {eachOnce} from '../../people/choice'
import type {Person} from '../../people/person'
import {useOnce} from '../../tasks/useOnce'
import {Blank} from '../../ui/Blank'
import {colours} from '../../ui/colours'
import {useOverlays} from '../../ui/overlays/overlays'
import {useCover} from '../../ui/overlays/waiting'
import {Word} from '../../ui/Press'
import {officeDesign} from '../../ui/scale'
import {Input, Text} from '../../ui/Text'
import {useApprovalParams} from '../navigation'
import {usePickPeople} from '../pickPeople'
import {ApprovalSessionStore, useIsMyApproval} from '../session'
import {createGroup} from './around'
import {engineOf} from './engines'
import {useTell} from './events'

const mostLetters = 15

/** A group chat of those who have to do with an approval, and of whom else the user wants. */
export function ApprovalGroupChat() {
  const {procInstId, startType, groupName, groupTime} = useApprovalParams<'ApprovalGroupChat'>()
  const {userId} = ApprovalSessionStore.useSession(now => now.userInfo)
  const {toast} = useOverlays()
  const cover = useCover()
  const pickPeople = usePickPeople()
  const tell = useTell()
  const back = useBack()
  const leave = useLeave()
  const isMine = useIsMyApproval()
  const [name, setName] = useState(groupName)
  /** whom the user has chosen, in place of those whom the server proposes */
  const [chosen, setChosen] = useState<readonly Person[]>()
  const {
    data: proposed,
    isFetching,
    blank,
  } = useAnswer(['participants', procInstId], async () => ({
    // Whoever has applied may decide, too, and others at several steps.
    data: eachOnce(await engineOf(startType).participants(procInstId)),
  }))
  const members = chosen ?? proposed ?? []
  useStripColours(ground)

  const [add] = useOnce(async () => setChosen((await pickPeople({given: members})) ?? chosen))
  const [save, saving] = useOnce(async () => {
    if (name === '') return toast('群聊名称不能为空')
    // Whoever left meanwhile could create a second one.
    if (!isMine() || !(await cover(createGroup(procInstId, name, members)))) return
    toast('操作成功')
    tell('grouped', undefined)
    leave()
  })

  // A chat that is created earlier would begin without them.
  const disabled = saving || isFetching
  const confirm = (
    <Word disabled={disabled} style={[styles.confirm, disabled && styles.faint]} onPress={save}>
      {`确定(${members.length})`}
    </Word>
  )
  return (
    <View style={styles.screen}>
      <TitleBar title="创建群聊" background={ground} back={back} tabBarExtraContent={confirm} />
      <ChatMembers
        people={members}
        change={setChosen}
        me={userId}
        add={isFetching ? undefined : {name: '添加其他人员', onPress: add}}
        header={
          <>
            <View style={styles.card}>
              <View style={styles.line}>
                <Text style={styles.label}>群聊名称</Text>
                <Input
                  value={name}
                  onChangeText={setName}
                  maxLength={Math.max(mostLetters, groupName.length)}
                  placeholder="请输入群聊名称"
                  placeholderTextColor={colours.tips}
                  style={styles.input}
                />
              </View>
              <Text style={styles.time}>{groupTime}</Text>
            </View>
            <Text style={styles.heading}>{`群聊成员${members.length}人`}</Text>
            {!chosen && !proposed && <Blank small {...blank} />}
          </>
        }
      />
    </View>
  )
}

const {scaleSize} = officeDesign
const ground = colours.form

const styles = StyleSheet.create({
  screen: {flex: 1, backgroundColor: ground},
  confirm: {
    paddingHorizontal: scaleSize(24),
    borderRadius: scaleSize(28),
    overflow: 'hidden',
    fontSize: scaleSize(26),
    lineHeight: scaleSize(56),
    color: colours.white,
    backgroundColor: colours.main,
  },
  faint: {opacity: 0.5},
  card: {marginTop: scaleSize(20), padding: scaleSize(32), backgroundColor: colours.white},
  line: {flexDirection: 'row', alignItems: 'center', gap: scaleSize(24)},
  label: {fontSize: scaleSize(30), color: colours.title},
  input: {flex: 1, paddingVertical: 0, textAlign: 'right', fontSize: scaleSize(30), color: colours.title},
  time: {marginTop: scaleSize(12), textAlign: 'right', fontSize: scaleSize(24), color: colours.content},
  heading: {padding: scaleSize(32), paddingBottom: scaleSize(16), fontSize: scaleSize(26), color: colours.content},
})
