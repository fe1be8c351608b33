import type {ReactElement, ReactNode} from 'react'
import {ActivityIndicator, Image, StyleSheet, View} from 'react-native'
import {colours} from '../ui/colours'
import {icons} from '../ui/icons'
import {List} from '../ui/lists/List'
import {Avatar} from '../ui/pictures/Avatar'
import {Pressable} from '../ui/Press'
import {officeDesign} from '../ui/scale'
import {Text, textScale} from '../ui/Text'
import type {Tick} from './choice'
import {useDirectory, type Company, type Department, type Level} from './directory'
import type {Person} from './person'
import {useAllTick, useDepartmentTick, useTicks, type Picker, type Rows} from './picker'

export type Row =
  | {is: 'heading'; text: string}
  | {is: 'company'; company: Company}
  | {is: 'all'; level: Level; rows: Rows; text?: string}
  | {is: 'department'; department: Department; level: Level}
  | {is: 'person'; person: Person}

const keyOf = (row: Row): string => {
  if (row.is === 'person') return row.person.keys.join()
  if (row.is === 'department') return row.department.departmentId
  if (row.is === 'company') return row.company.companyId
  return row.is === 'heading' ? row.text : row.is
}

type Props = {
  picker: Picker
  rows: readonly Row[]
  /** the word by which they were found */
  word?: string
  open?: (level: Level) => void
  /** what stands under a name; as a rule department and position */
  about?: (person: Person) => string
  /** lies over a photograph */
  badge?: (person: Person) => ReactNode
  /** where a tap on somebody doesn't choose them */
  onTap?: (person: Person) => void
  header?: ReactElement
  footer?: ReactElement
}

/** Whom one can choose, with companies and departments that lead to more. */
export function PeopleList({picker, rows, word, open = () => {}, header, footer, ...person}: Props) {
  function draw(row: Row): ReactElement {
    switch (row.is) {
      case 'heading':
        return <Text style={styles.heading}>{row.text}</Text>
      case 'company':
        return <CompanyRow picker={picker} company={row.company} open={open} />
      case 'all':
        return <AllRow picker={picker} {...row} />
      case 'department':
        return <DepartmentRow picker={picker} department={row.department} level={row.level} open={open} />
      case 'person':
        return <PersonRow picker={picker} person={row.person} {...person} />
    }
  }

  return (
    <List
      rows={rows}
      answers={word}
      keyOf={keyOf}
      draw={draw}
      ListHeaderComponent={header}
      ListFooterComponent={footer}
      keyboardDismissMode="on-drag"
    />
  )
}

export const TickMark = ({tick}: {tick: Tick}) => (
  <Image source={tick === 'off' ? icons.tickOff : icons.tickOn} style={[styles.tick, tick === 'barred' && styles.barred]} />
)

const looksBlank = ({settings}: Picker, tick: Tick): boolean => tick === 'barred' && settings.barred === 'blank'

const placeOf = ({department, position}: Person): string => [department, position && `(${position})`].filter(Boolean).join(' ')

type PersonProps = {person: Person} & Pick<Props, 'about' | 'badge'>

/** What stands in a row for somebody: photograph, name, and where they work. */
export function PersonLine({person, about = placeOf, badge}: PersonProps) {
  const {name, avatar, phone} = person
  const place = about(person)
  return (
    <>
      <View>
        <Avatar name={name} photo={avatar} size={scaleSize(76)} />
        {badge?.(person)}
      </View>
      <View style={styles.texts}>
        <View style={styles.line}>
          <Text style={styles.name} numberOfLines={1}>
            {name}
          </Text>
          <Text style={styles.phone}>{phone}</Text>
        </View>
        {place !== '' && (
          <Text style={styles.place} numberOfLines={1}>
            {place}
          </Text>
        )}
      </View>
    </>
  )
}

function PersonRow({picker, person, onTap, ...line}: PersonProps & Pick<Props, 'onTap'> & {picker: Picker}) {
  const chooses = picker.settings.tap === 'chooses'
  const tick = useTicks(picker)([person])
  const ticks = {
    accessibilityRole: 'checkbox',
    accessibilityState: {checked: tick !== 'off', disabled: tick === 'barred'},
    onPress: () => picker.tap(tick, [person]),
  } as const
  const taps = {onPress: onTap && (() => onTap(person))}
  const place = (line.about ?? placeOf)(person)

  return (
    <Pressable
      {...(chooses ? ticks : taps)}
      accessibilityLabel={person.name}
      aria-valuetext={place}
      touch="row"
      style={styles.row}>
      {chooses && (looksBlank(picker, tick) ? <View style={styles.tick} /> : <TickMark tick={tick} />)}
      <PersonLine person={person} {...line} />
    </Pressable>
  )
}

function CompanyRow({picker, company, open}: {picker: Picker; company: Company; open: (level: Level) => void}) {
  return (
    <Pressable touch="row" style={styles.row} onPressIn={() => picker.directory.lookAhead(company)} onPress={() => open(company)}>
      <Image
        source={company.logo ? {uri: company.logo} : company.companyId ? icons.company : icons.friends}
        style={styles.logo}
      />
      <Text style={styles.title} numberOfLines={1}>
        {company.name}
      </Text>
      <Image source={icons.right} style={styles.arrow} />
    </Pressable>
  )
}

function AllRow({picker, level, rows, text = '全选'}: {picker: Picker; level: Level; rows: Rows; text?: string}) {
  const tick = useAllTick(picker, level, rows)
  const {isFetching} = useDirectory(picker.directory, 'everyone', [[level]], {asks: false})
  return (
    <Pressable
      touch="row"
      accessibilityRole="checkbox"
      accessibilityState={{checked: tick !== 'off', disabled: tick === 'barred'}}
      style={styles.row}
      onPress={() => void picker.tapAll(level, rows, tick)}>
      <Waiting waits={isFetching}>
        <TickMark tick={tick} />
      </Waiting>
      <Text style={styles.departmentName}>{text}</Text>
    </Pressable>
  )
}

/** A mark, or a sign in its place that it will change. */
const Waiting = ({waits, children}: {waits: boolean; children: ReactNode}) =>
  waits ? <ActivityIndicator size="small" color={colours.main} style={styles.tick} /> : children

function DepartmentRow({
  picker,
  department,
  level,
  open,
}: {
  picker: Picker
  department: Department
  level: Level
  open: (level: Level) => void
}) {
  const {directory, settings} = picker
  const tick = useDepartmentTick(picker, department, level)
  const {isFetching} = useDirectory(directory, 'everyone', [[department]], {asks: false})
  const {name, total} = department
  // Whoever has chosen the department itself has all that is in it.
  const shut = settings.department === 'itself' && tick === 'on'
  const opens = {
    disabled: shut,
    onPressIn: () => directory.lookAhead(department),
    onPress: () => open(department),
  }

  if (settings.department === 'none') {
    return (
      <Pressable {...opens} touch="row" style={styles.row}>
        <Text style={styles.title} numberOfLines={1}>
          {name}
        </Text>
        <Image source={icons.right} style={styles.arrow} />
      </Pressable>
    )
  }
  return (
    <View style={[styles.row, styles.split]}>
      <Pressable
        accessibilityRole="checkbox"
        accessibilityState={{checked: tick === 'on'}}
        accessibilityLabel={name}
        touch="row"
        style={styles.left}
        onPress={() => void picker.tapDepartment(department, tick)}>
        <Waiting waits={isFetching}>
          <TickMark tick={tick} />
        </Waiting>
        <Text style={styles.departmentName} numberOfLines={1}>
          {name}
        </Text>
        {settings.below === 'word' && <Text style={styles.count}>{`(${total})`}</Text>}
      </Pressable>
      <Pressable {...opens} accessibilityLabel={`打开${name}`} touch="row" style={[styles.right, shut && styles.shut]}>
        {settings.below === 'word' ? (
          <>
            <Image source={icons.tree} style={styles.tree} />
            <Text style={styles.below}>下级</Text>
          </>
        ) : (
          <>
            <Text style={styles.count}>{`${total}人`}</Text>
            <Image source={icons.right} style={styles.arrow} />
          </>
        )}
      </Pressable>
    </View>
  )
}

const {scaleSize} = officeDesign
/** Room for two lines of text, however large they are. */
export const rowHeight = scaleSize(60 + 60 * textScale())

const styles = StyleSheet.create({
  heading: {
    paddingHorizontal: scaleSize(32),
    paddingTop: scaleSize(28),
    paddingBottom: scaleSize(16),
    fontSize: scaleSize(26),
    color: colours.content,
  },
  row: {
    height: rowHeight,
    flexDirection: 'row',
    alignItems: 'center',
    gap: scaleSize(20),
    paddingHorizontal: scaleSize(32),
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: colours.line,
    backgroundColor: colours.white,
  },
  split: {gap: 0, paddingHorizontal: 0},
  left: {flex: 1, height: '100%', flexDirection: 'row', alignItems: 'center', gap: scaleSize(20), paddingLeft: scaleSize(32)},
  right: {
    height: '100%',
    flexDirection: 'row',
    alignItems: 'center',
    gap: scaleSize(8),
    paddingLeft: scaleSize(28),
    paddingRight: scaleSize(32),
  },
  shut: {opacity: 0.4},
  tick: {width: scaleSize(40), height: scaleSize(40)},
  barred: {opacity: 0.35},
  logo: {width: scaleSize(72), height: scaleSize(72), borderRadius: scaleSize(12)},
  title: {flex: 1, fontSize: scaleSize(30), fontWeight: 'bold', color: colours.title},
  departmentName: {flexShrink: 1, fontSize: scaleSize(30), color: colours.title},
  count: {fontSize: scaleSize(26), color: colours.content},
  below: {fontSize: scaleSize(26), color: colours.link},
  tree: {width: scaleSize(32), height: scaleSize(32)},
  arrow: {width: scaleSize(32), height: scaleSize(32)},
  texts: {flex: 1, gap: scaleSize(6)},
  line: {flexDirection: 'row', alignItems: 'baseline', gap: scaleSize(16)},
  name: {flexShrink: 1, fontSize: scaleSize(30), fontWeight: 'bold', color: colours.title},
  phone: {fontSize: scaleSize(24), color: colours.content},
  place: {fontSize: scaleSize(24), color: colours.content},
})
