import type {ReactNode} from 'react'
import {Image, StyleSheet, View, type ImageSourcePropType} from 'react-native'
import {colours} from './colours'
import {icons} from './icons'
import {Pressable} from './Press'
import {Remove} from './Remove'
import {Card} from './Row'
import {phoneDesign} from './scale'
import {Text, textScale} from './Text'

type BadgeProps = {
  /** the text is white unless it says otherwise */
  badge?: [text: string, ground: string, colour?: string]
}

/** What somebody is, on the corner of their picture. */
export const Badge = ({badge: [text, backgroundColor, color = colours.white] = ['', '']}: BadgeProps) =>
  text !== '' && (
    <View style={[styles.badge, {backgroundColor}]}>
      <Text style={[styles.badgeText, {color}]}>{text}</Text>
    </View>
  )

export type TileProps = BadgeProps & {
  name: string
  onPress?: () => void
  /** takes it out by a cross on its corner */
  remove?: () => void
  /** the picture, `tileSize` wide */
  children: ReactNode
}

/** Somebody in a grid of five across. */
export function Tile({name, badge, onPress, remove, children}: TileProps) {
  return (
    <View style={styles.tile}>
      <Pressable accessibilityLabel={name} hitSlop={12} style={styles.somebody} onPress={onPress}>
        {children}
        <Text style={styles.name} numberOfLines={1}>
          {name}
        </Text>
      </Pressable>
      <Badge badge={badge} />
      {remove && <Remove name={name} corner={styles.remove} onPress={remove} />}
    </View>
  )
}

/** What can be done with those in the grid. */
export const DeedTile = ({name, picture, onPress}: {name: string; picture: ImageSourcePropType; onPress: () => void}) => (
  <Tile name={name} onPress={onPress}>
    <Image source={picture} style={styles.picture} />
  </Tile>
)

type CardProps = {
  title: string
  /** how many there are in all */
  count: number
  /** shows all of them */
  open: () => void
  children: ReactNode
}

/** How many belong to something, which leads to all of them, and tiles for some. */
export const TilesCard = ({title, count, open, children}: CardProps) => (
  <Card>
    <Pressable touch="row" style={styles.head} onPress={open}>
      <Text style={styles.title}>{title}</Text>
      <View style={styles.all}>
        <Text style={styles.count}>{`${count}个成员`}</Text>
        <Image source={icons.right} style={styles.arrow} />
      </View>
    </Pressable>
    <Tiles>{children}</Tiles>
  </Card>
)

type TilesProps = {
  /** they stand in a card with margins of its own, in line with its title */
  inset?: boolean
  children: ReactNode
}

export const Tiles = ({inset, children}: TilesProps) => <View style={[styles.tiles, inset && styles.inset]}>{children}</View>

const {scaleSize, setSpText} = phoneDesign
export const tileSize = scaleSize(48)

const styles = StyleSheet.create({
  tile: {width: '20%', alignItems: 'center', paddingVertical: scaleSize(8)},
  somebody: {maxWidth: '100%', alignItems: 'center'},
  picture: {width: tileSize, height: tileSize},
  // Four signs fit, however large the phone's texts are.
  name: {
    maxWidth: '100%',
    marginTop: scaleSize(6),
    paddingHorizontal: scaleSize(2),
    fontSize: Math.min(scaleSize(12), scaleSize(15) / textScale()),
    color: colours.content,
  },
  // A tap on it is meant for whoever lies below.
  badge: {
    position: 'absolute',
    top: scaleSize(2),
    right: 0,
    pointerEvents: 'none',
    paddingHorizontal: scaleSize(4),
    borderRadius: scaleSize(7),
    borderWidth: 1,
    borderColor: colours.white,
  },
  badgeText: {fontSize: setSpText(9), lineHeight: setSpText(13)},
  remove: {position: 'absolute', top: scaleSize(2), right: scaleSize(4)},
  head: {flexDirection: 'row', justifyContent: 'space-between', padding: scaleSize(16), paddingBottom: scaleSize(4)},
  title: {fontSize: scaleSize(16), color: colours.title},
  all: {flexDirection: 'row', alignItems: 'center'},
  count: {fontSize: scaleSize(14), color: colours.content},
  arrow: {width: scaleSize(16), height: scaleSize(16), marginLeft: scaleSize(4)},
  tiles: {flexDirection: 'row', flexWrap: 'wrap', paddingHorizontal: scaleSize(4), paddingBottom: scaleSize(8)},
  inset: {marginTop: -scaleSize(4), marginHorizontal: -scaleSize(14), marginBottom: -scaleSize(16)},
})
