import type {ReactNode} from 'react'
import {
  Image,
  StyleSheet,
  View,
  type ImageSourcePropType,
  type ImageStyle,
  type StyleProp,
  type TextStyle,
  type ViewStyle,
} from 'react-native'
import {colours} from '../../ui/colours'
import {useOverlays} from '../../ui/overlays/overlays'
import {Pressable} from '../../ui/Press'
import {phoneDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {CircleImages} from '../Assets/images'
import {deletePost} from '../posts'
import {CircleAvatar, type PeopleImageType} from './CircleAvatar'
import {CircleCachedImage} from './CircleCachedImage'
import {OwnerSheet} from './OwnerSheet'
import {CircleCommonStyles} from './styles'

type Props = {
  /** what stands at the right: a button, an icon that opens the owner's sheet, two icons, or the caller's own */
  type?: 'button' | 'icon' | 'icons' | 'custom'
  /** the person whose avatar stands at the left */
  HeadImg?: PeopleImageType
  /** a picture in place of the avatar, for rows that aren't about a person */
  headIcon?: ImageSourcePropType
  title?: string
  subText?: string
  style?: StyleProp<ViewStyle>
  styleTitle?: StyleProp<TextStyle>
  styleIconTail?: StyleProp<ImageStyle>
  /** whether the right part may appear */
  isShowMore?: boolean
  tailIcon?: ImageSourcePropType
  btnText?: string
  btnDisable?: boolean
  definedNode?: ReactNode
  /** the post that the owner's sheet deletes */
  id?: number
  onPress?: (title?: string, subText?: string) => void
  onHeadPress?: () => void
}

/** An avatar with two lines of text: the head of a post, of a comment, or a row of its own. */
export function CirclePostHeader({HeadImg, headIcon, title, subText, style, styleTitle, onPress, onHeadPress, ...tail}: Props) {
  return (
    <View style={[styles.bar, style]}>
      <Pressable accessibilityLabel={`${title ?? ''}的头像`} hitSlop={6} onPress={onHeadPress}>
        {HeadImg ? <CircleAvatar data={HeadImg} /> : <Image source={headIcon} style={styles.headIcon} />}
      </Pressable>
      <Pressable style={styles.texts} onPress={onPress && (() => onPress(title, subText))}>
        {title ? (
          <Text style={[CircleCommonStyles.mainText, styleTitle]} numberOfLines={1}>
            {title}
          </Text>
        ) : null}
        {subText ? <Text style={[CircleCommonStyles.minText, styles.subText]}>{subText}</Text> : null}
      </Pressable>
      {tail.isShowMore && tail.tailIcon !== undefined && <Tail {...tail} />}
    </View>
  )
}

function Tail({type, tailIcon, styleIconTail, btnText, btnDisable, definedNode, id}: Props) {
  const overlays = useOverlays()

  const icon = <Image source={tailIcon} style={[CircleCommonStyles.icon, styleIconTail]} />

  switch (type) {
    case 'button':
      return <Text style={[styles.button, btnDisable && styles.disabled]}>{btnText ?? '加入'}</Text>
    case 'icon':
      if (id === undefined) return icon
      return (
        <Pressable
          accessibilityLabel="更多"
          hitSlop={10}
          onPress={() => overlays.open({draw: close => <OwnerSheet onDelete={() => deletePost(id, close)} onCancel={close} />})}>
          {icon}
        </Pressable>
      )
    case 'icons':
      return (
        <View style={styles.icons}>
          <CircleCachedImage source={CircleImages.serchBoxImage} style={styles.smallIcon} />
          <CircleCachedImage source={CircleImages.riaght} style={[CircleCommonStyles.icon, styleIconTail]} />
        </View>
      )
    case 'custom':
      return definedNode
    default:
      return null
  }
}

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  bar: {flexDirection: 'row', alignItems: 'center', padding: scaleSize(12)},
  headIcon: {width: scaleSize(36), height: scaleSize(36), borderRadius: scaleSize(4)},
  texts: {flex: 1, marginHorizontal: scaleSize(10)},
  subText: {marginTop: scaleSize(2)},
  button: {
    paddingHorizontal: scaleSize(14),
    lineHeight: scaleSize(28),
    borderRadius: scaleSize(7),
    overflow: 'hidden',
    backgroundColor: colours.main,
    fontSize: scaleSize(14),
    color: colours.white,
  },
  disabled: {opacity: 0.5},
  icons: {flexDirection: 'row', alignItems: 'center'},
  smallIcon: {width: scaleSize(8), height: scaleSize(8)},
})
