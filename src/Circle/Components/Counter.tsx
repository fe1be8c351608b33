import {Image, StyleSheet, type ImageSourcePropType, type StyleProp, type ViewStyle} from 'react-native'
import {colours} from '../../ui/colours'
import {Pressable} from '../../ui/Press'
import {phoneDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {CircleImages} from '../Assets/images'
import {useLiking} from '../posts'
import type {Talk} from '../records'
import {CircleCommonStyles} from './styles'

type Props = {
  label: string
  picture: ImageSourcePropType
  count: number | undefined
  selected?: boolean
  /** a tap is on its way to the server */
  busy?: boolean
  style?: StyleProp<ViewStyle>
  onPress?: () => void
}

/** A picture to tap, with a number. */
export function Counter({label, picture, count, selected, busy, style, onPress}: Props) {
  return (
    <Pressable
      accessibilityLabel={label}
      aria-valuetext={String(count || 0)}
      accessibilityState={{selected, busy}}
      style={[styles.counter, style]}
      onPress={onPress}>
      <Image source={picture} style={[CircleCommonStyles.icon, busy && styles.busy]} />
      <Text style={styles.count}>{count || 0}</Text>
    </Pressable>
  )
}

type LikeProps = Pick<Props, 'style' | 'onPress'> & {id: number; post: Talk | undefined}

export function LikeCounter({id, post, ...counter}: LikeProps) {
  const {likeActive, give} = CircleImages
  return (
    <Counter
      {...counter}
      label="点赞"
      picture={post?.likeBool ? likeActive : give}
      count={post?.likeCount}
      selected={post?.likeBool}
      busy={useLiking(id)}
    />
  )
}

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  counter: {flexDirection: 'row', alignItems: 'center'},
  busy: {opacity: 0.4},
  count: {marginLeft: scaleSize(4), fontSize: scaleSize(13), color: colours.content},
})
