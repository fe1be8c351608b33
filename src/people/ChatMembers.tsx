import type {ReactElement} from 'react'
import {Image, StyleSheet, View} from 'react-native'
import {colours} from '../ui/colours'
import {icons} from '../ui/icons'
import {List} from '../ui/lists/List'
import {Avatar} from '../ui/pictures/Avatar'
import {Pressable} from '../ui/Press'
import {officeDesign} from '../ui/scale'
import {Text} from '../ui/Text'
import type {Person} from './person'

type Props = {
  people: readonly Person[]
  change: (people: readonly Person[]) => void
  /** the user, who will own the chat and can't be taken out here */
  me: string
  /** lets the user choose anew; not there as long as people are on their way, who would push it down */
  add?: {name: string; onPress: () => void}
  /** scrolls with the people */
  header?: ReactElement
}

/** Who is to be in a new group chat. */
export const ChatMembers = ({people, change, me, add, header}: Props) => (
  <List
    rows={people}
    keyOf={({keys, userId}) => keys[0] ?? userId}
    ListHeaderComponent={header}
    draw={person => (
      <View style={styles.row}>
        <Avatar name={person.name} photo={person.avatar} size={size} />
        <Text style={styles.name} numberOfLines={1}>
          {person.name}
        </Text>
        {person.userId === me ? (
          <Text style={styles.owner}>群主</Text>
        ) : (
          <Pressable
            repeats
            accessibilityLabel={`删除${person.name}`}
            hitSlop={10}
            onPress={() => change(people.filter(other => other !== person))}>
            <Text style={styles.remove}>删除</Text>
          </Pressable>
        )}
      </View>
    )}
    ListFooterComponent={
      add && (
        <Pressable touch="row" style={styles.row} onPress={add.onPress}>
          <Image source={icons.addPerson} style={styles.add} />
          <Text style={styles.name}>{add.name}</Text>
        </Pressable>
      )
    }
  />
)

const {scaleSize} = officeDesign
const size = scaleSize(72)

const styles = StyleSheet.create({
  row: {
    height: scaleSize(116),
    flexDirection: 'row',
    alignItems: 'center',
    gap: scaleSize(24),
    paddingHorizontal: scaleSize(32),
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: colours.line,
    backgroundColor: colours.white,
  },
  name: {flex: 1, fontSize: scaleSize(30), color: colours.title},
  owner: {
    paddingHorizontal: scaleSize(12),
    borderWidth: 1,
    borderColor: colours.main,
    borderRadius: scaleSize(8),
    fontSize: scaleSize(22),
    lineHeight: scaleSize(34),
    fontWeight: 'bold',
    color: colours.main,
  },
  remove: {fontSize: scaleSize(28), color: colours.content},
  add: {width: size, height: size},
})
