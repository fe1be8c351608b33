import {Image, StyleSheet, View, type ImageSourcePropType, type StyleProp, type ViewStyle} from 'react-native'
import {statusBarHeight} from '../device/host'
import {colours, faded} from './colours'
import {Pressable, Word} from './Press'
import {phoneDesign} from './scale'
import {Text, textScale} from './Text'

export type NavBarProps = {
  title?: string
  /** how much room each of the two sides has, whatever stands in it */
  side?: number
  style?: StyleProp<ViewStyle>
  showLeft?: boolean
  /** a text in place of the left picture */
  leftText?: string
  leftImgUrl?: ImageSourcePropType
  /** a short label beside the left picture */
  leftDescribe?: string
  goBack?: () => void
  showRight?: boolean
  /** the right control is the first of these three that is given */
  rightText?: string
  rightButton?: string
  rightImgUrl?: ImageSourcePropType
  /** what the right picture is called */
  rightLabel?: string
  handleRightBtn?: () => void
}

/** The title bar of the screens designed for 375 x 667. Its colour runs on under the status bar. */
export function NavBar({
  title,
  side = 88,
  style,
  showLeft = true,
  goBack,
  showRight,
  rightLabel,
  handleRightBtn,
  ...controls
}: NavBarProps) {
  const room = {width: scaleSize(side)}
  return (
    <View style={[styles.bar, {height: scaleSize(42) + statusBarHeight(), paddingTop: statusBarHeight()}, style]}>
      <View style={[styles.side, room]}>
        {showLeft && (
          <Pressable repeats accessibilityLabel="返回" hitSlop={8} style={styles.control} onPress={goBack}>
            <Left {...controls} />
          </Pressable>
        )}
      </View>
      <Text accessibilityRole="header" style={styles.title} numberOfLines={1}>
        {title}
      </Text>
      <View style={[styles.side, styles.right, room]}>
        {showRight && (
          <Pressable accessibilityLabel={rightLabel} hitSlop={8} onPress={handleRightBtn}>
            <Right {...controls} />
          </Pressable>
        )}
      </View>
    </View>
  )
}

/** The blue button that ends a title bar. */
export const BarButton = ({text, busy = false, onPress}: {text: string; busy?: boolean; onPress: () => void}) => (
  <Word hitSlop={8} disabled={busy} style={[styles.button, busy && styles.busy]} onPress={onPress}>
    {text}
  </Word>
)

function Left({leftText, leftImgUrl, leftDescribe}: NavBarProps) {
  if (leftText) return <Text style={styles.leftText}>{leftText}</Text>
  return (
    <>
      <Image source={leftImgUrl} style={styles.leftPicture} />
      {leftDescribe ? <Text style={styles.pill}>{leftDescribe}</Text> : null}
    </>
  )
}

function Right({rightText, rightButton, rightImgUrl}: NavBarProps) {
  if (rightText) return <Text style={styles.rightText}>{rightText}</Text>
  if (rightButton) return <Text style={styles.button}>{rightButton}</Text>
  return <Image source={rightImgUrl} style={styles.rightPicture} />
}

const {scaleSize, setSpText} = phoneDesign
/** The bar is as high as it is, however large the phone's texts are. */
const fixed = (size: number): number => size / textScale()

const styles = StyleSheet.create({
  bar: {flexDirection: 'row', alignItems: 'center', paddingHorizontal: scaleSize(16), backgroundColor: colours.bar},
  side: {flexDirection: 'row', alignItems: 'center'},
  right: {justifyContent: 'flex-end'},
  control: {minHeight: scaleSize(31), flexDirection: 'row', alignItems: 'center'},
  title: {
    flex: 1,
    marginHorizontal: scaleSize(8),
    textAlign: 'center',
    fontSize: setSpText(18),
    fontWeight: '500',
    color: colours.title,
  },
  leftText: {
    width: scaleSize(54),
    fontSize: fixed(scaleSize(15)),
    color: colours.title,
  },
  leftPicture: {width: scaleSize(30), height: scaleSize(30), marginLeft: -scaleSize(6)},
  pill: {
    lineHeight: fixed(scaleSize(27)),
    paddingHorizontal: scaleSize(10),
    borderRadius: scaleSize(13),
    overflow: 'hidden',
    backgroundColor: faded(colours.tips, 0.3),
    fontSize: fixed(scaleSize(13)),
    color: colours.title,
  },
  rightText: {fontSize: fixed(16), color: colours.title},
  button: {
    minWidth: scaleSize(54),
    lineHeight: fixed(scaleSize(31)),
    borderRadius: scaleSize(7),
    overflow: 'hidden',
    backgroundColor: colours.main,
    fontSize: fixed(scaleSize(15)),
    color: colours.white,
    textAlign: 'center',
  },
  busy: {opacity: 0.4},
  rightPicture: {width: scaleSize(25), height: scaleSize(25)},
})
