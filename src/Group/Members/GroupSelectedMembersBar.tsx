import {Image, ScrollView, StyleSheet, View} from 'react-native'
import {ChosenFrame} from '../../people/ChosenBar'
import {colours} from '../../ui/colours'
import {useDrawer} from '../../ui/overlays/drawers'
import {Pressable} from '../../ui/Press'
import {phoneDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {GroupImages} from '../assets/images'
import {HeadImage} from '../Components/HeadImage'
import type {Member} from '../group'
import {SelectionBar} from './SelectionBar'

type Props = {
  chosen: readonly Member[]
  takeOut: (member: Member) => void
}

/** How many are chosen. A tap shows who, and lets the user take them out. */
export function GroupSelectedMembersBar({chosen, takeOut}: Props) {
  const show = useDrawer(answer => (
    <ChosenFrame title="已选人员">
      <Text style={styles.section}>人员</Text>
      <ScrollView keyboardShouldPersistTaps="handled" style={styles.people}>
        {chosen.map(member => (
          <View key={member.userId} style={styles.row}>
            <HeadImage {...member} size={38} radius={6} />
            <Text style={styles.name} numberOfLines={1}>
              {member.userName}
            </Text>
            <Pressable
              accessibilityLabel={`移除${member.userName}`}
              hitSlop={12}
              onPress={() => {
                takeOut(member)
                answer()
              }}>
              <Image source={GroupImages.Group.del} style={styles.icon} />
            </Pressable>
          </View>
        ))}
      </ScrollView>
    </ChosenFrame>
  ))

  return <SelectionBar text={`已选择:${chosen.length}人`} show={chosen.length > 0 ? () => void show() : undefined} />
}

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  people: {maxHeight: scaleSize(330), paddingHorizontal: scaleSize(16), marginBottom: scaleSize(16)},
  section: {
    paddingHorizontal: scaleSize(16),
    paddingVertical: scaleSize(6),
    backgroundColor: colours.screen,
    fontSize: scaleSize(13),
    color: colours.content,
  },
  row: {height: scaleSize(56), flexDirection: 'row', alignItems: 'center'},
  name: {flex: 1, marginHorizontal: scaleSize(12), fontSize: scaleSize(16), color: colours.title},
  icon: {width: scaleSize(20), height: scaleSize(20)},
})
