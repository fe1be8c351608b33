import {Image, Pressable, StyleSheet, View, type ImageSourcePropType} from 'react-native'
import {call} from '../../device/host'
import {colours} from '../../ui/colours'
import {phoneDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import type {Member} from '../group'
import type {Role} from '../rights'
import {HeadImage} from './HeadImage'

const badges: Partial<Record<Role, [text: string, colour: string]>> = {
  owner: ['群主', '#ff7866'],
  admin: ['管理员', '#fda95c'],
}

type PersonProps = {member: Pick<Member, 'userId' | 'userName'>; role?: Role}

/** Somebody in a grid. A tap opens the host's page about them. */
export function PersonTile({member: {userId, userName}, role = 'member'}: PersonProps) {
  const [badge, backgroundColor] = badges[role] ?? []
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={userName}
      style={styles.tile}
      onPress={() => call('ToastExample', 'goToUserInfo', userId)}>
      <HeadImage userId={userId} userName={userName} size={48} radius={6} />
      {badge && (
        <View style={[styles.badge, {backgroundColor}]}>
          <Text style={styles.badgeText}>{badge}</Text>
        </View>
      )}
      <Text style={styles.name} numberOfLines={1}>{userName}</Text>
    </Pressable>
  )
}

type DeedProps = {name: string; picture: ImageSourcePropType; onPress: () => void}

/** What can be done with those in the grid. */
export const DeedTile = ({name, picture, onPress}: DeedProps) => (
  <Pressable accessibilityRole="button" accessibilityLabel={name} style={styles.tile} onPress={onPress}>
    <Image source={picture} style={styles.picture} />
    <Text style={styles.name}>{name}</Text>
  </Pressable>
)

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  tile: {width: '20%', alignItems: 'center', paddingVertical: scaleSize(8)},
  picture: {width: scaleSize(48), height: scaleSize(48)},
  name: {
    maxWidth: '100%',
    marginTop: scaleSize(6),
    paddingHorizontal: scaleSize(4),
    fontSize: scaleSize(12),
    color: colours.content,
  },
  badge: {
    position: 'absolute',
    top: scaleSize(2),
    right: 0,
    paddingHorizontal: scaleSize(4),
    borderRadius: scaleSize(7),
    borderWidth: 1,
    borderColor: '#FFFFFF',
  },
  badgeText: {fontSize: scaleSize(9), lineHeight: scaleSize(13), color: '#FFFFFF'},
})
