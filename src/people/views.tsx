import {useRef, type ComponentRef, type ReactElement} from 'react'
import {Image, ScrollView, StyleSheet, View} from 'react-native'
import {AskAgain, Blank} from '../ui/Blank'
import {colours} from '../ui/colours'
import {icons} from '../ui/icons'
import {Word} from '../ui/Press'
import {officeDesign} from '../ui/scale'
import {eachOnce} from './choice'
import {useDirectory, type Company, type Level} from './directory'
import {PeopleList, type Row} from './PeopleList'
import type {Person} from './person'
import type {Picker, Rows} from './picker'

/* What a picker shows between its head and its foot. */

type PathProps = {
  /** the name of where it begins */
  from?: string
  path: readonly Level[]
  go: (path: readonly Level[]) => void
}

/** The way down to the level on show. Each step leads back to itself. */
export function PathBar({from = '联系人', path, go}: PathProps) {
  const bar = useRef<ComponentRef<typeof ScrollView>>(null)
  const steps = [{name: from, to: []}, ...path.map(({name}, at) => ({name, to: path.slice(0, at + 1)}))]
  return (
    <ScrollView
      ref={bar}
      horizontal
      keyboardShouldPersistTaps="handled"
      showsHorizontalScrollIndicator={false}
      style={styles.path}
      contentContainerStyle={styles.steps}
      onContentSizeChange={() => bar.current?.scrollToEnd()}>
      {steps.map(({name, to}, at) => (
        <View key={at} style={styles.step}>
          {at > 0 && <Image source={icons.right} style={styles.arrow} />}
          <Word style={[styles.name, at === path.length && styles.here]} onPress={() => go(to)}>
            {name}
          </Word>
        </View>
      ))}
    </ScrollView>
  )
}

type ViewProps = {picker: Picker; open: (level: Level) => void}

/** Everybody once, also who works in two places. */
const rowsOf = (people: readonly Person[]): Row[] => eachOnce(people).map(person => ({is: 'person', person}))

type StartProps = ViewProps & {
  header?: ReactElement
  /** what stands above the companies */
  first?: readonly Company[]
  /** whether those whom the user often deals with stand there */
  frequent?: boolean
}

export function StartView({picker, open, header, first = [], frequent = true}: StartProps) {
  const companies = useDirectory(picker.directory, 'companies', [])
  const contacts = useDirectory(picker.directory, 'frequent', [], {asks: frequent})
  const companyRows = (list: readonly Company[]) => list.map((company): Row => ({is: 'company', company}))
  const rows: Row[] = [
    ...companyRows(first),
    {is: 'heading', text: '我的企业'},
    ...companyRows(companies.data ?? []),
    ...(companies.data?.length === 0 ? [{is: 'heading', text: '暂无相关企业信息'} as const] : []),
    // They wait for the companies, which would push them down under the finger.
    ...(frequent && !companies.isPending ? [{is: 'heading', text: '常用联系人'} as const, ...rowsOf(contacts.data ?? [])] : []),
  ]
  const nothing = frequent && contacts.data?.length === 0 && '暂无常用联系人'
  const foot = <Foot among of={frequent ? [companies, contacts] : [companies]} nothing={nothing} />
  return <PeopleList picker={picker} rows={rows} open={open} header={header} footer={foot} />
}

/** The departments of a level and its own people; nobody until both are known. */
export function useLevel({directory}: Picker, level: Level, asks = true) {
  const departments = useDirectory(directory, 'departments', [level], {asks})
  const members = useDirectory(directory, 'members', [level], {asks})
  const ready = departments.data && members.data
  const shown: Rows = ready ? {departments: departments.data, people: members.data} : {departments: [], people: []}
  return {shown, ready, of: [departments, members]}
}

type LevelProps = ViewProps & {
  level: Level
  /** what is said where nobody is */
  nothing?: string
}

export function LevelView({picker, level, open, nothing = '暂无内容'}: LevelProps) {
  const {shown, ready, of} = useLevel(picker, level)
  const {departments, people} = shown
  const rows: Row[] = [
    ...(ready && picker.offersAll(shown) ? [{is: 'all', level, rows: shown} as const] : []),
    ...departments.map((department): Row => ({is: 'department', department, level})),
    ...rowsOf(people),
  ]
  const isEmpty = ready && departments.length === 0 && people.length === 0
  return <PeopleList picker={picker} rows={rows} open={open} footer={<Foot of={of} nothing={isEmpty && nothing} />} />
}

type FoundProps = {
  picker: Picker
  word: string
  /** what stands under a name; as a rule department and position */
  about?: (person: Person) => string
  nothing?: string
}

export function FoundView({picker, word, about, nothing = '暂无内容'}: FoundProps) {
  const found = useDirectory(picker.directory, 'search', [word], {keeps: true})
  const {data, isPlaceholderData} = found
  // That nobody was found for the last word says nothing of this one.
  const waits = found.isPending || (isPlaceholderData && data?.length === 0)
  const foot = <Foot of={[{...found, isPending: waits}]} nothing={data?.length === 0 && nothing} />
  return <PeopleList picker={picker} rows={rowsOf(data ?? [])} word={word} about={about} footer={foot} />
}

type Asked = {isPending: boolean; isLoadingError: boolean; error: Error | null; refetch: () => unknown}

type FootProps = {
  of: readonly Asked[]
  /** other rows stand there whatever becomes of these */
  among?: boolean
  nothing?: string | false
}

/** What follows the rows: that more is on its way, that it couldn't be loaded, or that there is none. */
export function Foot({of, among, nothing}: FootProps): ReactElement | null {
  const failed = of.filter(({isLoadingError}) => isLoadingError)
  if (of.some(({isPending}) => isPending)) return <Blank small waits />
  if (failed[0]) {
    const again = () => failed.forEach(({refetch}) => refetch())
    const {error} = failed[0]
    return among ? <AskAgain failed={error} onPress={again} /> : <Blank small failed={error} again={again} />
  }
  return nothing ? <Blank small text={nothing} /> : null
}

const {scaleSize} = officeDesign

const styles = StyleSheet.create({
  // A long list below it would press it flat.
  path: {
    flexGrow: 0,
    flexShrink: 0,
    backgroundColor: colours.white,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: colours.line,
  },
  steps: {height: scaleSize(84), alignItems: 'center', paddingHorizontal: scaleSize(32)},
  step: {flexDirection: 'row', alignItems: 'center'},
  arrow: {width: scaleSize(28), height: scaleSize(28), marginHorizontal: scaleSize(4)},
  name: {paddingVertical: scaleSize(16), fontSize: scaleSize(28), color: colours.main},
  here: {color: colours.quiet},
})
