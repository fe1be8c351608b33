import {useReducer, useState} from 'react'
import {StyleSheet} from 'react-native'
import {FieldPlace, FormPage} from '../../form/FormPage'
import {createPlaces} from '../../form/places'
import {useBack, useLeave} from '../../hostpage/hooks'
import {FootButton} from '../../office/FootButton'
import {useOptions} from '../../office/options'
import {TitleBar} from '../../office/TitleBar'
import {PersonTile} from '../../people/PersonTile'
import {Blank} from '../../ui/Blank'
import {colours} from '../../ui/colours'
import {icons} from '../../ui/icons'
import {AboveKeyboard} from '../../ui/keyboard'
import {useOverlays} from '../../ui/overlays/overlays'
import {useWheel} from '../../ui/overlays/wheels'
import {Card, Row} from '../../ui/Row'
import {officeDesign} from '../../ui/scale'
import {Input, Text} from '../../ui/Text'
import {DeedTile} from '../../ui/Tiles'
import {TouchSwitch} from '../../ui/TouchSwitch'
import {FirstTiles} from '../Components/FirstTiles'
import {useTemplateAnswer, useTemplateSheet} from '../Components/templates'
import {useReportNavigation, useReportParams} from '../navigation'
import {ReportSessionStore} from '../session'
import {useTell, useTold} from './events'
import {
  changed,
  cycleWords,
  daysOf,
  exempt,
  faultOf,
  finished,
  isDaily,
  newRule,
  noReminder,
  settings,
  type Rule,
  type Setting,
  type SettingName,
} from './rules'

const reminderLength = 100

/** Writes or changes a rule, or only shows it to those who don't run the team. */
export function AddRule() {
  const {teamDetail, role} = useReportParams<'AddRule'>()
  const back = useBack()
  const {data: templates, blank} = useTemplateAnswer('ruler', !teamDetail)
  const [first, setFirst] = useState<Rule | undefined>(teamDetail)
  // A new rule waits for the first template: on it depends what can be chosen, and without one the rule holds for nobody.
  if (!first && templates?.[0]) setFirst(newRule(templates[0]))
  const title = role === 'member' ? '规则详情' : teamDetail ? '编辑规则' : '新增规则'
  return (
    <AboveKeyboard style={styles.screen}>
      <TitleBar written={role !== 'member'} title={title} back={back} />
      {first ? <RuleForm first={first} /> : <Blank {...blank} text="暂无可用的汇报模板" />}
    </AboveKeyboard>
  )
}

/** `first` is the rule as the form begins. */
function RuleForm({first}: {first: Rule}) {
  const {teamDetail, teamPersonList, role} = useReportParams<'AddRule'>()
  const navigation = useReportNavigation()
  const {toast} = useOverlays()
  const tell = useTell()
  const leave = useLeave()
  const pickTemplate = useTemplateSheet('ruler')
  const [turnTo, tick] = [useWheel(), useOptions()]
  const [places] = useState(createPlaces)
  const [rule, change] = useReducer(changed, first)
  const mayChange = role !== 'member'

  useTold('EventUpdateNuSubmitPerson', ({staffList}) => {
    const {commiters} = exempt(rule, teamPersonList, staffList)
    change({commiters})
  })

  async function changeTemplate() {
    const template = await pickTemplate()
    if (template) change(newRule(template, rule))
  }
  function chooseExempt() {
    const exempted = new Set(rule.commiters.map(({copierUserId}) => copierUserId))
    const ticked = teamPersonList.filter(({userId}) => exempted.has(userId))
    navigation.navigate('TeamStaffModal', {popTitle: '不提交人员', teamPersonList, ticked})
  }
  function save() {
    const fault = faultOf(rule)
    if (fault) return toast(fault)
    tell('EventAddUpdateRuleType', {rule: finished(rule, ReportSessionStore.userInfo)})
    leave()
  }

  async function choose(field: SettingName) {
    const {label, choices, many}: Setting = settings[field]
    const options = choices(rule, new Date())
    if (!many?.(rule)) {
      const text = await turnTo({title: label, options, chosen: rule[field]})
      if (text !== undefined) change({[field]: text})
      return
    }
    const ticked = await tick({options, chosen: field === 'acrossDate' ? [] : daysOf(rule[field])})
    if (ticked) change({[field]: options.filter(option => ticked.includes(option)).join(',')})
  }

  const choice = (field: SettingName, required = false) => {
    const {label, shown}: Setting = settings[field]
    if (shown && !shown(rule)) return null
    const value = rule[field] || (field === 'remindTime' ? noReminder : '请选择')
    const open = mayChange ? () => choose(field) : undefined
    return <Row title={label} required={required} value={value} lines={2} onPress={open} />
  }
  const flag = (field: 'festivalUncommit' | 'isAcrossCommit', title: string) => {
    const isOn = rule[field] === 1
    const flip = () => mayChange && change({[field]: isOn ? 0 : 1})
    return isDaily(rule) && <Row title={title} right={<TouchSwitch label={title} value={isOn} onValueChange={flip} />} />
  }

  return (
    <>
      <FormPage places={places}>
        <Card>
          <Row title="选择汇报模板" value={rule.templateName} onPress={teamDetail ? undefined : changeTemplate} />
        </Card>
        <Card>
          <Row title="选择不提交人员" />
          <FirstTiles
            people={rule.commiters}
            draw={({copierUserId, copierUserName, copierUserImg}) => (
              <PersonTile key={copierUserId} person={{name: copierUserName, avatar: copierUserImg}} />
            )}>
            {mayChange && <DeedTile name="添加" picture={icons.addPerson} onPress={chooseExempt} />}
          </FirstTiles>
        </Card>
        <Card>
          <Row title="提交周期" required value={cycleWords[rule.commitCycle]} />
          {choice('commitDate', true)}
          {choice('startDate', true)}
          {choice('endDate', true)}
          {flag('festivalUncommit', '是否节假日不提交')}
          {flag('isAcrossCommit', '设置是否跨天提交')}
          {choice('acrossDate')}
          {choice('acrossCommitDate')}
        </Card>
        <FieldPlace places={places} id="reminder">
          <Card>
            {choice('remindTime')}
            <Row title="提醒内容" />
            <Input
              ref={places.input('reminder')}
              multiline
              editable={mayChange}
              value={rule.remindContent}
              onChangeText={remindContent => change({remindContent})}
              maxLength={reminderLength}
              returnKeyType="done"
              submitBehavior="blurAndSubmit"
              placeholder="请输入"
              placeholderTextColor={colours.tips}
              style={styles.reminder}
            />
            <Text style={styles.count}>{`${rule.remindContent.length}/${reminderLength}`}</Text>
          </Card>
        </FieldPlace>
      </FormPage>
      {mayChange && <FootButton text="保存" onPress={save} />}
    </>
  )
}

const {scaleSize} = officeDesign

const styles = StyleSheet.create({
  screen: {flex: 1, backgroundColor: colours.reports},
  reminder: {
    minHeight: scaleSize(140),
    paddingHorizontal: scaleSize(32),
    paddingVertical: 0,
    textAlignVertical: 'top',
    fontSize: scaleSize(28),
    lineHeight: scaleSize(42),
    color: colours.title,
  },
  count: {padding: scaleSize(24), textAlign: 'right', fontSize: scaleSize(24), color: colours.content},
})
