import {useState, type ReactElement} from 'react'
import {Image, Pressable, ScrollView, StyleSheet, View} from 'react-native'
import {useStripColours} from '../hostpage/strips'
import {SearchBox} from '../office/SearchBox'
import {TitleBar} from '../office/TitleBar'
import {Busy} from '../ui/Busy'
import {colours} from '../ui/colours'
import {icons} from '../ui/icons'
import {useOverlays} from '../ui/overlays'
import {officeDesign} from '../ui/scale'
import {Text} from '../ui/Text'
import {useOnce} from '../ui/useOnce'
import {ChosenBar} from './ChosenBar'
import {useDirectory, type Level} from './directory'
import {PeopleList, type Row} from './PeopleList'
import type {Person} from './person'
import type {Picker} from './picker'
import {tooMany} from './settings'

type Props = {
  picker: Picker
  /** takes who was chosen; nobody where the user has left */
  answer: (people?: readonly Person[]) => void
  /** a cross at the right closes it, in place of the arrow */
  crossed?: boolean
}

const ground = '#F6F6F8'
const top: Level = {companyId: '', departmentId: '', name: ''}

/** Where colleagues are chosen: by company and department, out of those one often deals with, or by a search. */
export function PeoplePicker({picker, answer, crossed}: Props) {
  const overlays = useOverlays()
  const [path, setPath] = useState<readonly Level[]>([])
  const [text, setText] = useState('')
  const word = text.trim()
  const level = path.at(-1)
  useStripColours(ground)

  const [confirm, busy] = useOnce(async () => {
    if (picker.isTooMany()) overlays.toast(tooMany)
    else answer(await picker.people())
  })
  const open = (below: Level) => setPath([...path, below])
  const leave = () => answer()

  return (
    <View style={styles.page}>
      <TitleBar
        title="选择人员"
        background={ground}
        icon={crossed ? undefined : icons.back}
        onPress={leave}
        tabBarExtraContent={
          crossed && (
            <Pressable accessibilityRole="button" accessibilityLabel="关闭" hitSlop={12} onPress={leave}>
              <Image source={icons.close} style={styles.cross} />
            </Pressable>
          )
        }
      />
      <SearchBox style={styles.search} text={text} change={setText} placeholder="姓名/手机号" maxLength={40} />
      <View style={styles.body}>
        <View style={styles.body} aria-hidden={word !== ''}>
          {path.length > 0 && <Path path={path} go={setPath} />}
          {level || picker.settings.start !== 'companies' ? (
            <LevelView key={level?.departmentId ?? ''} picker={picker} level={level ?? top} open={open} />
          ) : (
            <StartView picker={picker} open={open} />
          )}
        </View>
        {word !== '' && (
          <View style={styles.found}>
            <Found picker={picker} word={word} />
          </View>
        )}
      </View>
      <ChosenBar picker={picker} confirm={confirm} busy={busy} />
    </View>
  )
}

/** The way down to the level on show. Each step leads back to itself. */
function Path({path, go}: {path: readonly Level[]; go: (path: readonly Level[]) => void}) {
  const steps = [{name: '联系人', to: []}, ...path.map(({name}, at) => ({name, to: path.slice(0, at + 1)}))]
  return (
    <ScrollView horizontal showsHorizontalScrollIndicator={false} style={styles.path} contentContainerStyle={styles.steps}>
      {steps.map(({name, to}, at) => (
        <View key={at} style={styles.step}>
          {at > 0 && <Image source={icons.right} style={styles.arrow} />}
          <Text
            accessibilityRole="button"
            style={[styles.name, at === path.length && styles.here]}
            onPress={() => go(to)}>
            {name}
          </Text>
        </View>
      ))}
    </ScrollView>
  )
}

type ViewProps = {picker: Picker; open: (level: Level) => void}

const rowsOf = (people: readonly Person[]): Row[] => people.map(person => ({is: 'person', person}))

function StartView({picker, open}: ViewProps) {
  const companies = useDirectory(picker.directory, 'companies', [])
  const frequent = useDirectory(picker.directory, 'frequent', [])
  const rows: Row[] = [
    {is: 'heading', text: '我的企业'},
    ...(companies.data ?? []).map((company): Row => ({is: 'company', company})),
    {is: 'heading', text: '常用联系人'},
    ...rowsOf(frequent.data ?? []),
  ]
  const foot = <Foot of={[companies, frequent]} nothing={frequent.data?.length === 0 && '暂无常用联系人'} />
  return <PeopleList picker={picker} rows={rows} open={open} footer={foot} />
}

/** The departments of a level and its own people. */
function LevelView({picker, level, open}: ViewProps & {level: Level}) {
  const {directory} = picker
  const departments = useDirectory(directory, 'departments', [level])
  const members = useDirectory(directory, 'members', [level])
  const ready = departments.data && members.data
  const shown = {departments: departments.data ?? [], people: members.data ?? []}
  const rows: Row[] = ready
    ? [
        ...(picker.offersAll(shown) ? [{is: 'all', level, rows: shown} as const] : []),
        ...shown.departments.map((department): Row => ({is: 'department', department, level})),
        ...rowsOf(shown.people),
      ]
    : []
  const isEmpty = ready && shown.people.length === 0 && shown.departments.length === 0
  const foot = <Foot of={[departments, members]} nothing={isEmpty && '暂无内容'} />
  return <PeopleList picker={picker} rows={rows} open={open} footer={foot} />
}

function Found({picker, word}: {picker: Picker; word: string}) {
  const found = useDirectory(picker.directory, 'search', [word], {keeps: true})
  const foot = <Foot of={[found]} nothing={found.data?.length === 0 && '暂无内容'} />
  return <PeopleList picker={picker} rows={rowsOf(found.data ?? [])} open={() => {}} footer={foot} />
}

type Asked = {isPending: boolean; isError: boolean; refetch: () => unknown}

/** What follows the rows: that more is on its way, that it couldn't be loaded, or that there is none. */
function Foot({of, nothing}: {of: readonly Asked[]; nothing?: string | false}): ReactElement | null {
  const failed = of.filter(({isError}) => isError)
  if (of.some(({isPending}) => isPending)) return <Busy late />
  if (failed.length > 0) {
    return (
      <Text accessibilityRole="button" style={styles.again} onPress={() => failed.forEach(({refetch}) => refetch())}>
        加载失败，点击重试
      </Text>
    )
  }
  if (!nothing) return null
  return (
    <View style={styles.nothing}>
      <Image source={icons.nothing} style={styles.picture} />
      <Text style={styles.nothingText}>{nothing}</Text>
    </View>
  )
}

const {scaleSize} = officeDesign

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: ground},
  cross: {width: scaleSize(40), height: scaleSize(40)},
  search: {marginBottom: scaleSize(20)},
  body: {flex: 1},
  found: {position: 'absolute', top: 0, right: 0, bottom: 0, left: 0, backgroundColor: ground},
  path: {flexGrow: 0, backgroundColor: '#FFFFFF', borderBottomWidth: StyleSheet.hairlineWidth, borderBottomColor: colours.line},
  steps: {height: scaleSize(84), alignItems: 'center', paddingHorizontal: scaleSize(32)},
  step: {flexDirection: 'row', alignItems: 'center'},
  arrow: {width: scaleSize(28), height: scaleSize(28), marginHorizontal: scaleSize(4)},
  name: {paddingVertical: scaleSize(16), fontSize: scaleSize(28), color: colours.main},
  here: {color: '#959BA6'},
  again: {padding: scaleSize(48), textAlign: 'center', fontSize: scaleSize(26), color: colours.main},
  nothing: {alignItems: 'center', paddingVertical: scaleSize(60)},
  picture: {width: scaleSize(380), height: scaleSize(322)},
  nothingText: {marginTop: scaleSize(16), fontSize: scaleSize(26), color: colours.tips},
})
