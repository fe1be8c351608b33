import {Image, StyleSheet} from 'react-native'
import {FieldCard} from '../../form/editors'
import {choose, takeOut} from '../../people/choice'
import type {Person} from '../../people/person'
import {PersonTile} from '../../people/PersonTile'
import {useOnce} from '../../tasks/useOnce'
import {colours} from '../../ui/colours'
import {icons} from '../../ui/icons'
import {Pressable} from '../../ui/Press'
import {officeDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {DeedTile, Tiles} from '../../ui/Tiles'
import {usePickPeople} from '../pickPeople'

type Props = {
  title: string
  required?: boolean
  /** stands beside the title */
  note?: string
  /** what leads to the picker as long as nobody is chosen */
  add: string
  people: readonly Person[]
  /** whoever they are by then; a state's setter is one */
  change: (next: (people: readonly Person[]) => readonly Person[]) => void
  /** a tap on a photograph takes somebody out too, and not only the cross on it */
  tapRemoves?: boolean
  most?: number
  /** out of the members of this organisation */
  orgId?: string | null
}

/** People whom the user chooses for something. */
export function PeopleField({title, required, note, add, people, change, tapRemoves, most, orgId}: Props) {
  const pickPeople = usePickPeople()
  const [pick] = useOnce(async () => {
    const chosen = await pickPeople({given: people, most, orgId})
    // Who has joined them meanwhile stays.
    if (chosen) change(now => choose(chosen, takeOut(now, people)))
  })
  return (
    <FieldCard title={title} required={required} tool={note && <Text style={styles.note}>{note}</Text>}>
      {people.length === 0 ? (
        <Pressable style={styles.add} onPress={pick}>
          <Image source={icons.addPerson} style={styles.picture} />
          <Text style={styles.word}>{add}</Text>
        </Pressable>
      ) : (
        <Tiles inset>
          <DeedTile name="添加" picture={icons.addPerson} onPress={pick} />
          {people.map(person => {
            const remove = () => change(now => takeOut(now, [person]))
            return <PersonTile key={person.keys[0]} person={person} remove={remove} onPress={tapRemoves ? remove : undefined} />
          })}
        </Tiles>
      )}
    </FieldCard>
  )
}

const {scaleSize} = officeDesign

const styles = StyleSheet.create({
  note: {fontSize: scaleSize(24), color: colours.content},
  add: {flexDirection: 'row', alignItems: 'center', gap: scaleSize(20)},
  picture: {width: scaleSize(72), height: scaleSize(72)},
  word: {fontSize: scaleSize(28), color: colours.content},
})
