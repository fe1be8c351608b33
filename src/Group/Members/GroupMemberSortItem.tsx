import {Image, StyleSheet, View} from 'react-native'
import {colours} from '../../ui/colours'
import {Pressable} from '../../ui/Press'
import {phoneDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {GroupImages} from '../assets/images'
import {HeadImage} from '../Components/HeadImage'
import type {Member} from '../group'

type Props = {
  member: Pick<Member, 'userId' | 'userName'>
  /** stands behind the name */
  label?: string
  /** undefined where nobody can be ticked */
  ticked?: boolean
  onPress?: () => void
}

/** Somebody in a list. */
export function GroupMemberSortItem({member: {userId, userName}, label, ticked, onPress}: Props) {
  const {check, checked} = GroupImages.Group
  return (
    <Pressable
      accessibilityRole={ticked === undefined ? undefined : 'checkbox'}
      accessibilityLabel={userName}
      aria-valuetext={label}
      aria-checked={ticked}
      touch="row"
      style={styles.row}
      onPress={onPress}>
      {ticked !== undefined && <Image source={ticked ? checked : check} style={styles.tick} />}
      <HeadImage userId={userId} userName={userName} size={38} radius={6} />
      <View style={styles.text}>
        <Text style={styles.name} numberOfLines={1}>
          {userName}
        </Text>
        {label && (
          <Text style={styles.label} numberOfLines={1}>
            {label}
          </Text>
        )}
      </View>
    </Pressable>
  )
}

export const memberHeight = 59
const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  row: {
    height: memberHeight,
    flexDirection: 'row',
    alignItems: 'center',
    paddingLeft: scaleSize(16),
    backgroundColor: colours.white,
  },
  tick: {width: scaleSize(20), height: scaleSize(20), marginRight: scaleSize(12)},
  text: {
    flex: 1,
    height: '100%',
    flexDirection: 'row',
    alignItems: 'center',
    marginLeft: scaleSize(12),
    paddingRight: scaleSize(32),
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: colours.line,
  },
  name: {flexShrink: 1, fontSize: scaleSize(16), color: colours.title},
  label: {maxWidth: '60%', marginLeft: scaleSize(8), fontSize: scaleSize(12), color: colours.content},
})
