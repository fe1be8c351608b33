import {useState} from 'react'
import {Image, ScrollView, StyleSheet, View} from 'react-native'
import {ChatImages} from '../../chat/images'
import {ChatSheet} from '../../chat/parts/ChatSheet'
import {Choice} from '../../chat/parts/Choice'
import {NotLoaded} from '../../chat/parts/NotLoaded'
import {TopBar} from '../../chat/parts/TopBar'
import {useRoom} from '../../chat/room'
import {useBack, useLeave} from '../../hostpage/hooks'
import {useAnswer} from '../../http/useAnswer'
import {useOnce} from '../../tasks/useOnce'
import {Blank} from '../../ui/Blank'
import {colours} from '../../ui/colours'
import {AboveKeyboard} from '../../ui/keyboard'
import {BarButton} from '../../ui/NavBar'
import {useDrawer} from '../../ui/overlays/drawers'
import {useOverlays} from '../../ui/overlays/overlays'
import {Pressable} from '../../ui/Press'
import {phoneDesign} from '../../ui/scale'
import {Input, Text} from '../../ui/Text'
import {CustomerServerApi, type ProblemType} from './api'
import {useAgentParams} from './navigation'

/** Files a conversation: what it was about, whether it helped, and a remark. */
export function BusinessArchive() {
  const {chat} = useRoom()
  const {dialog} = useAgentParams<'BusinessArchive'>()
  const overlays = useOverlays()
  const back = useBack()
  const leave = useLeave()
  const [problem, setProblem] = useState<ProblemType>()
  const [solved, setSolved] = useState(false)
  const [remark, setRemark] = useState('')

  const types = useAnswer(['problem types'], () => CustomerServerApi.getArchivedTypeTree())
  const choose = useDrawer<ProblemType>(
    answer => (
      <CustomerServerProblemTypePicker
        types={types.data ?? undefined}
        fault={types.error?.message}
        again={() => void types.refetch()}
        chosen={problem}
        answer={answer}
      />
    ),
    {locked: 'ground'},
  )

  const [submit, busy] = useOnce(async () => {
    if (!problem?.id) return overlays.toast('请选择问题类型')
    const reply = await CustomerServerApi.submitArchivedData({
      problemType: problem.id,
      problemDetail: problem.categoryName,
      result: solved ? 1 : 0,
      replyContent: remark,
      createBy: chat.me.userId,
      creatorName: chat.me.userName,
      sno: dialog.sno,
    })
    if (!reply.done) return overlays.toast(reply.message)
    overlays.toast('提交成功')
    leave()
  })

  return (
    <AboveKeyboard style={styles.page}>
      <TopBar
        title="业务归档"
        icon={ChatImages.Common.blackClose}
        back={back}
        right={<BarButton text="提交" busy={busy} onPress={submit} />}
      />
      <ScrollView keyboardShouldPersistTaps="handled">
        <View style={styles.card}>
          <Pressable style={styles.row} onPress={async () => setProblem((await choose()) ?? problem)}>
            <Text style={styles.star}>*</Text>
            <Text style={styles.label}>问题类型</Text>
            <Text style={[styles.value, !problem && styles.none]} numberOfLines={1}>
              {problem?.categoryName ?? '请选择'}
            </Text>
            <Image source={ChatImages.Common.rightArrow} style={styles.icon} />
          </Pressable>
          <View style={[styles.row, styles.rule, styles.choices]}>
            <Text style={[styles.label, styles.grows]}>处理结果</Text>
            <Choice name="未解决" isOn={!solved} choose={() => setSolved(false)} />
            <Choice name="已解决" isOn={solved} choose={() => setSolved(true)} />
          </View>
        </View>
        <View style={styles.card}>
          <Text style={[styles.label, styles.remark]}>备注</Text>
          <Input
            multiline
            maxLength={200}
            value={remark}
            placeholder="请输入"
            placeholderTextColor={colours.tips}
            style={styles.field}
            onChangeText={setRemark}
          />
        </View>
      </ScrollView>
    </AboveKeyboard>
  )
}

type PickerProps = {
  types: ProblemType[] | undefined
  fault?: string
  again: () => void
  chosen?: ProblemType
  answer: (type?: ProblemType) => void
}

function CustomerServerProblemTypePicker({types, fault, again, chosen, answer}: PickerProps) {
  function rows() {
    if (fault) return <NotLoaded small text={fault} again={again} />
    if (!types?.length) return <Blank small waits={!types} text="暂无问题类型" />
    return types.map(type => {
      const isChosen = type.id === chosen?.id
      return (
        <Pressable key={type.id} style={[styles.row, styles.rule]} onPress={() => answer(type)}>
          <Text style={[styles.label, styles.grows, isChosen && styles.chosen]}>{type.categoryName}</Text>
          {isChosen && <Image source={ChatImages.Common.bluecheck} style={styles.icon} />}
        </Pressable>
      )
    })
  }
  return (
    <ChatSheet title="请选择问题类型" close={() => answer()}>
      <ScrollView style={styles.list}>{rows()}</ScrollView>
    </ChatSheet>
  )
}

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: colours.screen},
  card: {
    marginTop: scaleSize(10),
    marginHorizontal: scaleSize(12),
    paddingHorizontal: scaleSize(14),
    borderRadius: scaleSize(12),
    backgroundColor: colours.white,
  },
  row: {minHeight: scaleSize(52), flexDirection: 'row', alignItems: 'center', gap: scaleSize(6)},
  choices: {gap: scaleSize(16)},
  rule: {borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: colours.line},
  star: {fontSize: scaleSize(16), color: colours.alert},
  label: {fontSize: scaleSize(15), color: colours.title},
  grows: {flex: 1},
  value: {flex: 1, textAlign: 'right', fontSize: scaleSize(15), color: colours.title},
  none: {color: colours.tips},
  icon: {width: scaleSize(18), height: scaleSize(18)},
  remark: {paddingTop: scaleSize(14)},
  field: {
    minHeight: scaleSize(110),
    paddingVertical: scaleSize(10),
    paddingHorizontal: 0,
    textAlignVertical: 'top',
    fontSize: scaleSize(15),
    lineHeight: scaleSize(22),
    color: colours.title,
  },
  list: {minHeight: scaleSize(260), maxHeight: scaleSize(420)},
  chosen: {color: colours.main},
})
