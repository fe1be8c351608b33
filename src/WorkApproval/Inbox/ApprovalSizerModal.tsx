import {useState} from 'react'
import {ScrollView, StyleSheet, View} from 'react-native'
import {useAnswer} from '../../http/useAnswer'
import {Choices} from '../../office/Choices'
import {DayRange} from '../../office/DayRange'
import {Sheet} from '../../office/Sheet'
import {Blank} from '../../ui/Blank'
import {colours} from '../../ui/colours'
import {useDay} from '../../ui/overlays/wheels'
import {officeDesign} from '../../ui/scale'
import {Input, Text} from '../../ui/Text'
import {ApprovalApi} from '../api'
import type {ApprovalFilterResult, ListKind} from '../records'
import {filterDays} from './forms'
import {ApprovalFilterConstants, listOptions} from './options'

type Props = {
  listType: ListKind
  /** what was chosen last */
  kept?: ApprovalFilterResult
  apply: (result: ApprovalFilterResult) => void
  close: () => void
}

const {approvalStatus, progressStatus} = ApprovalFilterConstants
const dayFields = [
  ['startTime', '选择开始时间'],
  ['endTime', '选择结束时间'],
] as const

const defaults = () => ({
  ...filterDays(),
  departName: '',
  positionName: '',
  businessKey: '',
  type: 0,
  flowType: 0,
})

type Draft = ReturnType<typeof defaults>

/** The kept choice; whatever is missing in it is as at first. */
function draftOf(kept: ApprovalFilterResult | undefined): Draft {
  const first = defaults()
  if (!kept) return first
  const {departName, positionName, businessKey, type, flowType} = kept
  const [startTime, endTime] = [kept.startTime || first.startTime, kept.endTime || first.endTime]
  return {startTime, endTime, departName, positionName, businessKey, type, flowType}
}

export const useBusinessLines = (enabled = true) => useAnswer(['business lines'], () => ApprovalApi.getChannel(), {enabled})

/** What a list is narrowed to. */
export function ApprovalSizerModal({listType, kept, apply, close}: Props) {
  const turnTo = useDay()
  const {byTask, byProcess} = listOptions[listType]
  const {data: lines, blank} = useBusinessLines()
  const businessLines = lines ? [{name: '全部', code: ''}, ...lines.map(({name, code}) => ({name, code}))] : []
  const [draft, setDraft] = useState(() => draftOf(kept))
  const [picked, setPicked] = useState(false)
  const change = (fields: Partial<Draft>) => setDraft(now => ({...now, ...fields}))

  const pickDay = async (at: 0 | 1) => {
    const [field, title] = dayFields[at]
    const day = await turnTo({title, day: draft[field]})
    if (!day) return
    change({[field]: day})
    setPicked(true)
  }

  function reset(): void {
    setDraft(defaults())
    setPicked(false)
  }

  function confirm(): void {
    const {businessKey} = draft
    const line = businessLines.findIndex(({code}) => code === businessKey)
    // Until the lines have come, the one that was chosen last stays.
    const chosen = lines
      ? businessLines[line]
      : kept?.businessKey === businessKey
        ? {code: businessKey, name: kept.businessName}
        : undefined
    const task = approvalStatus.findIndex(({code}) => code === draft.type)
    close()
    apply({
      ...draft,
      businessKey: chosen?.code ?? '',
      businessName: chosen?.name ?? '',
      typeName: approvalStatus[task]?.name ?? '',
      businessLineStatusCard: Math.max(0, line),
      approvalStatusCard: Math.max(0, task),
      progressStatusCard: progressStatus.findIndex(({code}) => code === draft.flowType),
    })
  }

  return (
    <Sheet title="筛选" onReset={reset} confirm={{onPress: confirm}}>
      <ScrollView keyboardShouldPersistTaps="handled" showsVerticalScrollIndicator={false} style={styles.content}>
        <Text style={styles.heading}>发起时间</Text>
        <DayRange days={[draft.startTime, draft.endTime]} chosen={[picked, picked]} pick={pickDay} />
        <Line label="所属部门" value={draft.departName} onChange={departName => change({departName})} />
        <Line label="所属岗位" value={draft.positionName} onChange={positionName => change({positionName})} />
        <Choices
          title="业务线"
          options={businessLines}
          chosen={draft.businessKey}
          onChoose={businessKey => change({businessKey})}
          folded={false}
        />
        {!lines && <Blank small {...blank} />}
        {byTask && (
          <Choices narrow title="审批状态" options={approvalStatus} chosen={draft.type} onChoose={type => change({type})} />
        )}
        {byProcess && (
          <Choices
            narrow
            title="流程状态"
            options={progressStatus}
            chosen={draft.flowType}
            onChoose={flowType => change({flowType})}
          />
        )}
      </ScrollView>
    </Sheet>
  )
}

function Line({label, value, onChange}: {label: string; value: string; onChange: (text: string) => void}) {
  return (
    <View style={styles.line}>
      <Text style={styles.label}>{label}</Text>
      <Input
        accessibilityLabel={label}
        style={styles.input}
        maxLength={40}
        placeholder="请输入"
        placeholderTextColor={colours.tips}
        value={value}
        onChangeText={onChange}
      />
    </View>
  )
}

const {scaleSize} = officeDesign

const styles = StyleSheet.create({
  // As high as the sheet may be, so that it stays where it is when the lines come.
  content: {height: scaleSize(1022)},
  heading: {marginVertical: scaleSize(24), fontSize: scaleSize(28), fontWeight: 'bold', color: colours.title},
  line: {
    height: scaleSize(96),
    marginTop: scaleSize(12),
    flexDirection: 'row',
    alignItems: 'center',
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: colours.line,
  },
  label: {fontSize: scaleSize(28), fontWeight: 'bold', color: colours.title},
  input: {flex: 1, alignSelf: 'stretch', textAlign: 'right', fontSize: scaleSize(28), color: colours.title},
})
