import {useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {useStripColours} from '../../hostpage/strips'
import {TitleBar} from '../../office/TitleBar'
import {ChatMembers} from '../../people/ChatMembers'
import type {Person} from '../../people/person'
import {useOnce} from '../../tasks/useOnce'
import {colours} from '../../ui/colours'
import {BarButton} from '../../ui/NavBar'
import {useDrawer} from '../../ui/overlays/drawers'
import {officeDesign} from '../../ui/scale'
import {Input, Text} from '../../ui/Text'
import {usePickPeople} from '../pickPeople'
import {ReportSessionStore} from '../session'
import {chatNameOf} from './chatName'

type Plan = {
  /** who is in the chat at first */
  proposed: readonly Person[]
  /** starts the chat and tells whether that was done; if not, name and members stay */
  start: (name: string, members: readonly Person[]) => Promise<boolean>
}

/** `void planChat({proposed, start})`: the user names a report's group chat, chooses its members and starts it. */
export function useChatPlan(): (plan: Plan) => Promise<void> {
  return useDrawer<void, [Plan]>((answer, plan) => <ReportJoinGroupModal {...plan} answer={answer} />, {
    side: 'right',
    fills: true,
  })
}

function ReportJoinGroupModal({proposed, start, answer}: Plan & {answer: () => void}) {
  const pickPeople = usePickPeople()
  useStripColours(ground)
  const [typed, setTyped] = useState('')
  const [members, setMembers] = useState(proposed)
  const [add] = useOnce(async () => setMembers((await pickPeople({given: members})) ?? members))
  const [submit] = useOnce(async () => {
    if (await start(chatNameOf(typed, members), members)) answer()
  })

  const confirm = <BarButton text="确定" onPress={submit} />
  return (
    <View style={styles.page}>
      <TitleBar title="群聊" background={ground} back={() => answer()} tabBarExtraContent={confirm} />
      <View style={styles.line}>
        <Text style={styles.label}>群名称</Text>
        <Input
          value={typed}
          onChangeText={setTyped}
          maxLength={10}
          placeholder="请输入群名称"
          placeholderTextColor={colours.tips}
          style={styles.input}
        />
      </View>
      <ChatMembers
        people={members}
        change={setMembers}
        me={ReportSessionStore.userInfo.userId}
        add={{name: '新增人员', onPress: add}}
        header={<Text style={styles.heading}>群聊成员包括:</Text>}
      />
    </View>
  )
}

const {scaleSize, screenW} = officeDesign
const ground = colours.form

const styles = StyleSheet.create({
  page: {flex: 1, width: screenW, backgroundColor: ground},
  line: {
    height: scaleSize(104),
    flexDirection: 'row',
    alignItems: 'center',
    marginTop: scaleSize(20),
    paddingHorizontal: scaleSize(32),
    backgroundColor: colours.white,
  },
  label: {fontSize: scaleSize(30), color: colours.title},
  input: {flex: 1, alignSelf: 'stretch', paddingVertical: 0, textAlign: 'right', fontSize: scaleSize(30), color: colours.title},
  heading: {padding: scaleSize(32), paddingBottom: scaleSize(16), fontSize: scaleSize(26), color: colours.content},
})
