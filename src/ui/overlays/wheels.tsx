import {useEffect, useEffectEvent, useState, type ReactNode} from 'react'
import {StyleSheet, View} from 'react-native'
import {dateOf, formatTime} from '../../text/times'
import {useDrawer} from './drawers'
import {AnswerSheet} from './sheet'
import {TellTurning, Wheel} from './Wheel'

type SheetProps = {title?: string; cancel: () => void; confirm: () => void; children: ReactNode}

/** Whoever confirms while a wheel still turns means what it stops at. */
function WheelSheet({title, cancel, confirm, children}: SheetProps) {
  const [turning, setTurning] = useState(0)
  const [confirmed, setConfirmed] = useState(false)
  const answer = useEffectEvent(confirm)
  useEffect(() => {
    if (confirmed && turning === 0) answer()
  }, [confirmed, turning])
  return (
    <AnswerSheet title={title} cancel={cancel} confirm={() => setConfirmed(true)}>
      <TellTurning value={by => setTurning(now => now + by)}>
        <View style={styles.wheels}>{children}</View>
      </TellTurning>
    </AnswerSheet>
  )
}

type Texts = {title?: string; options: readonly string[]; chosen?: string}

/** `await turnTo({title, options, chosen})`: the text that the wheel stands at when the user confirms. */
export function useWheel(): (ask: Texts) => Promise<string | undefined> {
  return useDrawer<string, [Texts]>((answer, ask) => <TextWheel {...ask} answer={answer} />)
}

function TextWheel({title, options, chosen, answer}: Texts & {answer: (text?: string) => void}) {
  const [index, setIndex] = useState(() => Math.max(0, options.indexOf(chosen ?? '')))
  return (
    <WheelSheet title={title} cancel={() => answer()} confirm={() => answer(options[index])}>
      <Wheel label={title ?? '选择'} values={[...options]} index={index} onChange={setIndex} />
    </WheelSheet>
  )
}

type Days = {
  title: string
  /** "YYYY-MM-DD"; without one it begins with today */
  day?: string
  /** the earliest day */
  from?: string
  /** only year and month are chosen */
  months?: boolean
  /** the time of day is chosen too */
  clock?: boolean
}

/** `await pickDay({title, day, from})`: "YYYY-MM-DD", "YYYY-MM" with `months`, or "YYYY-MM-DD HH:mm:ss" with `clock`. */
export function useDay(): (ask: Days) => Promise<string | undefined> {
  return useDrawer<string, [Days]>((answer, ask) => <DayWheels {...ask} answer={answer} />)
}

// People are born, and contracts end.
const [yearsBack, yearsAhead] = [100, 50]
const range = (first: number, last: number): number[] => Array.from({length: last - first + 1}, (_, at) => first + at)
const lastDay = (year: number, month: number): number => new Date(year, month, 0).getDate()

type Part = {toYear?: number; toMonth?: number; toDay?: number; toHour?: number; toMinute?: number}

function turned(date: Date, part: Part): Date {
  const {toYear = date.getFullYear(), toMonth = date.getMonth() + 1, toDay = date.getDate()} = part
  const {toHour = date.getHours(), toMinute = date.getMinutes()} = part
  return new Date(toYear, toMonth - 1, Math.min(toDay, lastDay(toYear, toMonth)), toHour, toMinute)
}

function DayWheels({title, day, from, months = false, clock = false, answer}: Days & {answer: (day?: string) => void}) {
  const [today] = useState(() => new Date())
  const [start] = useState(() => {
    const known = dateOf(day?.length === 7 ? `${day}-01 00:00` : day ? (day.length > 10 ? day : `${day} 00:00`) : today)
    return Number.isNaN(known.getTime()) ? today : known
  })
  const [date, setDate] = useState(start)
  const limit = from ? dateOf(`${from} 00:00`) : new Date(today.getFullYear() - yearsBack, 0, 1)
  // What is held stands on the wheels, whatever the limits are.
  const earliest = start < limit ? start : limit
  const within = (date: Date): Date => (date < earliest ? earliest : date)
  const [year, month, number] = [date.getFullYear(), date.getMonth() + 1, date.getDate()]
  // Two wheels may stop together: each changes its own part of what is chosen by then.
  const change = (part: Part) => setDate(now => within(turned(now, part)))

  const inFirstYear = year === earliest.getFullYear()
  const inFirstMonth = inFirstYear && month === earliest.getMonth() + 1
  const wheels = [
    {
      unit: '年',
      values: range(earliest.getFullYear(), Math.max(start.getFullYear(), today.getFullYear() + yearsAhead)),
      value: year,
      turn: (to: number) => change({toYear: to}),
    },
    {
      unit: '月',
      values: range(inFirstYear ? earliest.getMonth() + 1 : 1, 12),
      value: month,
      turn: (to: number) => change({toMonth: to}),
    },
    {
      unit: '日',
      values: range(inFirstMonth ? earliest.getDate() : 1, lastDay(year, month)),
      value: number,
      turn: (to: number) => change({toDay: to}),
    },
    {unit: '时', values: range(0, 23), value: date.getHours(), turn: (to: number) => change({toHour: to})},
    {unit: '分', values: range(0, 59), value: date.getMinutes(), turn: (to: number) => change({toMinute: to})},
  ].slice(0, months ? 2 : clock ? 5 : 3)

  return (
    <WheelSheet
      title={title}
      cancel={() => answer()}
      confirm={() => answer(formatTime(date, months ? 'yyyy-mm' : clock ? '' : 'yyyy-mm-dd'))}>
      {wheels.map(({unit, values, value, turn}) => (
        <Wheel
          key={unit}
          label={unit}
          values={values.map(one => `${one}${unit}`)}
          index={values.indexOf(value)}
          onChange={at => turn(values[at]!)}
        />
      ))}
    </WheelSheet>
  )
}

const styles = StyleSheet.create({wheels: {flexDirection: 'row', paddingHorizontal: 12}})
