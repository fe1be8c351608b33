import {Image, StyleSheet, View} from 'react-native'
import {ChoiceCard, FieldCard} from '../../form/editors'
import {useFields} from '../../form/form'
import {FieldPlace, FormPage} from '../../form/FormPage'
import type {Places} from '../../form/places'
import {rightNow} from '../../http/serverTime'
import {takeOut, ticksOf} from '../../people/choice'
import type {Person} from '../../people/person'
import {PersonTile} from '../../people/PersonTile'
import {dateOf, daysLater, formatTime} from '../../text/times'
import {colours} from '../../ui/colours'
import {icons} from '../../ui/icons'
import {useDay, useWheel} from '../../ui/overlays/wheels'
import {Pressable} from '../../ui/Press'
import {Card, Row} from '../../ui/Row'
import {officeDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {DeedTile, Tiles} from '../../ui/Tiles'
import {TouchSwitch} from '../../ui/TouchSwitch'
import {FirstTiles} from '../Components/FirstTiles'
import {periodOf, periodOfWeek, weeksToChoose} from '../periods'
import {usePickPeople} from '../pickPeople'
import {useDraft, type Draft} from './draft'
import {FieldEditor} from './FieldEditor'
import {urgencies, useUrgency} from './ReportImportantModal'
import {useQuickFlow} from './ReportShortCutModal'

type Props = {draft: Draft; places: Places}

/** where those who get it stand among the fields */
export const toWhom = 'toWhom'

/** All that is sent with a report: its time, the template's fields, who gets it and how urgent it is. */
export function ReportForm({draft, places}: Props) {
  const fields = useFields(draft.form)
  const {emergency, tellsChat, sending} = useDraft(draft, now => now)
  const pickUrgency = useUrgency()
  const urgency = urgencies[emergency]
  const chooseUrgency = async () => {
    const chosen = await pickUrgency(emergency)
    if (chosen) draft.set({emergency: chosen})
  }

  return (
    <FormPage places={places} still={sending}>
      <ReportTime draft={draft} />
      {fields.map(field => (
        <FieldPlace key={field.id} places={places} id={field.id}>
          <FieldEditor draft={draft} field={field} places={places} />
        </FieldPlace>
      ))}
      <FieldPlace places={places} id={toWhom}>
        <Recipients draft={draft} />
      </FieldPlace>
      <Leaders draft={draft} />
      <Card>
        <Row
          title="紧急程度"
          onPress={chooseUrgency}
          right={
            <View style={styles.urgency}>
              <Image source={urgency.icon} style={styles.icon} />
              <Text style={[styles.urgencyName, {color: urgency.colour}]}>{urgency.name}</Text>
            </View>
          }
        />
        <Row
          title="同步到聊天"
          right={<TouchSwitch label="同步到聊天" value={tellsChat} onValueChange={() => draft.set({tellsChat: !tellsChat})} />}
        />
      </Card>
    </FormPage>
  )
}

const farthestBack = 30
const between = ' 至 '

/** The day, week or month that the report is about. */
function ReportTime({draft}: {draft: Draft}) {
  const {cycle, period} = useDraft(draft, now => now)
  const pickDay = useDay()
  const turnTo = useWheel()

  async function chooseWeek(): Promise<void> {
    const today = rightNow()
    const weeks = weeksToChoose(today)
    const options = weeks.map(week => week.join(between))
    const chosen = options.find(option => option === period.shown.replace(' - ', between)) ?? options.at(-1)
    const text = await turnTo({options, chosen})
    const week = weeks[options.indexOf(text ?? '')]
    if (week) draft.setPeriod(periodOfWeek(week, today))
  }
  async function chooseDay(): Promise<void> {
    const from = formatTime(daysLater(-farthestBack, rightNow()), 'yyyy-mm-dd')
    const day = await pickDay({title: '选择开始时间', day: period.shown, from, months: cycle === 3})
    if (day) draft.setPeriod(periodOf(cycle, dateOf(`${day}${cycle === 3 ? '-01' : ''} 00:00`)))
  }

  return <ChoiceCard title="汇报日期" required text={period.shown} onPress={cycle === 2 ? chooseWeek : chooseDay} />
}

function Recipients({draft}: {draft: Draft}) {
  const recipients = useDraft(draft, now => now.recipients)
  const pickPeople = usePickPeople()
  const pickFlow = useQuickFlow()
  const replace = async (chosen: Promise<readonly Person[] | undefined>) => {
    const people = await chosen
    if (people) draft.setRecipients(people)
  }
  return (
    <FieldCard
      title="发送给谁"
      required
      tool={
        <Pressable hitSlop={12} style={styles.quick} onPress={() => replace(pickFlow(draft.templateId))}>
          <Text style={styles.quickText}>快捷方式</Text>
          <Image source={icons.right} style={styles.icon} />
        </Pressable>
      }>
      <FirstTiles
        inset
        people={recipients}
        draw={person => (
          <PersonTile key={person.userId} person={person} remove={() => draft.setRecipients(takeOut(recipients, [person]))} />
        )}>
        <DeedTile name="添加" picture={icons.addPerson} onPress={() => replace(pickPeople({given: recipients}))} />
      </FirstTiles>
    </FieldCard>
  )
}

/** Those whose teams expect this report. */
function Leaders({draft}: {draft: Draft}) {
  const {leaders, recipients} = useDraft(draft, now => now)
  const tickOf = ticksOf(recipients, [])
  if (leaders.length === 0) return null
  return (
    <FieldCard title="需提交的团队创建人">
      <Tiles inset>
        {leaders.map(leader => {
          const isAdded = tickOf([leader]) === 'on'
          return (
            <PersonTile
              key={leader.userId}
              person={leader}
              badge={isAdded ? ['已添加', colours.touched, colours.remark] : ['添加', colours.add]}
              onPress={isAdded ? undefined : () => draft.setRecipients([...recipients, leader])}
            />
          )
        })}
      </Tiles>
    </FieldCard>
  )
}

const {scaleSize} = officeDesign

const styles = StyleSheet.create({
  urgency: {flexDirection: 'row', alignItems: 'center', gap: scaleSize(8)},
  urgencyName: {fontSize: scaleSize(28)},
  icon: {width: scaleSize(32), height: scaleSize(32)},
  quick: {flexDirection: 'row', alignItems: 'center'},
  quickText: {fontSize: scaleSize(26), color: colours.content},
})
