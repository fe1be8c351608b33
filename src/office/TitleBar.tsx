import type {ReactNode} from 'react'
import {Image, StyleSheet, View, type StyleProp, type TextStyle} from 'react-native'
import {useStatusBarGap} from '../hostpage/strips'
import {colours} from '../ui/colours'
import {icons} from '../ui/icons'
import {Pressable} from '../ui/Press'
import {officeDesign} from '../ui/scale'
import {Text} from '../ui/Text'

type Props = {
  title: string
  titleStyle?: StyleProp<TextStyle>
  /** the title offers other choices, which a small triangle says */
  onPressTitle?: () => void
  /** colour of the bar, the strip above it included */
  background?: string
  /** what the arrow at the left does; without it none stands there */
  back?: () => void
  /** going back loses what was written here: the second of two taps that led back to it doesn't count */
  written?: boolean
  /** stands at the right end */
  tabBarExtraContent?: ReactNode
}

/** The title bar of the approvals and the reports. */
export function TitleBar({title, titleStyle, onPressTitle, background, back, written, tabBarExtraContent}: Props) {
  // While the title isn't known there is nothing to tap.
  const change = title ? onPressTitle : undefined
  return (
    <View style={{paddingTop: useStatusBarGap(), backgroundColor: background}}>
      <View style={styles.bar}>
        <Pressable style={styles.middle} onPress={change}>
          <Text accessibilityRole={change ? undefined : 'header'} style={[styles.title, titleStyle]} numberOfLines={1}>
            {title}
          </Text>
          {change && <Image source={icons.down} style={styles.triangle} />}
        </Pressable>
        {back ? (
          <Pressable repeats={!written} accessibilityLabel="返回" hitSlop={8} style={styles.left} onPress={back}>
            <Image source={icons.back} style={styles.icon} />
          </Pressable>
        ) : (
          <View style={styles.left} />
        )}
        <View style={styles.right}>{tabBarExtraContent}</View>
      </View>
    </View>
  )
}

const {scaleSize} = officeDesign

const styles = StyleSheet.create({
  bar: {height: scaleSize(88), flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between'},
  middle: {
    position: 'absolute',
    top: 0,
    right: '14%',
    bottom: 0,
    left: '14%',
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: scaleSize(8),
  },
  triangle: {width: scaleSize(20), height: scaleSize(20)},
  title: {
    flexShrink: 1,
    textAlign: 'center',
    fontSize: scaleSize(36),
    fontWeight: 'bold',
    color: colours.black,
  },
  left: {width: scaleSize(98), height: scaleSize(88), paddingLeft: scaleSize(24), justifyContent: 'center'},
  icon: {width: scaleSize(50), height: scaleSize(50)},
  right: {paddingRight: scaleSize(32)},
})
