import type {ReactNode} from 'react'
import {StyleSheet, View} from 'react-native'
import {useStore} from 'zustand'
import {useBack} from '../hostpage/hooks'
import {SearchBox} from '../office/SearchBox'
import {officeDesign} from '../ui/scale'
import {PeopleList, type Row} from './PeopleList'
import {findPeople, type Person} from './person'
import {useTicks, type Picker} from './picker'
import {Foot} from './views'

type Props = {
  picker: Picker
  people: readonly Person[]
  /** lies over a photograph */
  badge?: (person: Person) => ReactNode
  /** where a tap on somebody doesn't choose them */
  onTap?: (person: Person) => void
  /** what is said where nobody is */
  nothing: string
  texts?: Texts
}

/** What stands in the empty search box, and beside the tick for everybody. */
type Texts = {hint: string; all: (ticked: number, shown: number) => string}

const usual: Texts = {hint: '请输入姓名/手机号码', all: (ticked, shown) => `全选(${ticked}/${shown})`}

/** A list of people that the screen has, to be searched and ticked. Ticks stay whatever is searched. */
export function Members({picker, people, badge, onTap, nothing, texts = usual}: Props) {
  const {settings} = picker
  const {text} = useStore(picker.place)
  const setText = (typed: string) => picker.place.setState({text: typed})
  useBack(way => way === 'control' || !picker.stepBack())
  const tickOf = useTicks(picker)
  const found = findPeople(people, text, 'part')
  const ticked = found.filter(person => tickOf([person]) === 'on').length
  const all: Row = {
    is: 'all',
    level: {companyId: '', departmentId: '', name: ''},
    rows: {departments: [], people: found},
    text: texts.all(ticked, found.length),
  }
  const offersAll = settings.all === 'rows' && found.length === people.length && found.length > 0
  const rows: Row[] = [...(offersAll ? [all] : []), ...found.map((person): Row => ({is: 'person', person}))]

  return (
    <View style={styles.members}>
      {settings.tap !== 'nothing' && <SearchBox style={styles.search} text={text} change={setText} placeholder={texts.hint} />}
      <PeopleList
        picker={picker}
        rows={rows}
        word={text}
        about={nameAlone}
        badge={badge}
        onTap={onTap}
        footer={<Foot of={[]} nothing={found.length === 0 && nothing} />}
      />
    </View>
  )
}

const nameAlone = () => ''

const styles = StyleSheet.create({
  members: {flex: 1},
  search: {marginVertical: officeDesign.scaleSize(20)},
})
