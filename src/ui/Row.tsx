import type {ReactNode} from 'react'
import {Image, StyleSheet, View, type StyleProp, type ViewStyle} from 'react-native'
import {colours} from './colours'
import {icons} from './icons'
import {Pressable} from './Press'
import {phoneDesign} from './scale'
import {Text} from './Text'

/** Rows that belong together, with thin lines between them. */
export function Card({children, style}: {children: ReactNode; style?: StyleProp<ViewStyle>}) {
  return (
    <View style={[styles.card, style]}>
      <View style={styles.rows}>{children}</View>
    </View>
  )
}

type Props = {
  title: string
  /** a red star says that it must be set */
  required?: boolean
  /** a short text at the right */
  value?: string
  /** how many lines it may take */
  lines?: number
  /** what stands there in its place, such as a switch */
  right?: ReactNode
  /** a line or more under the row */
  note?: string
  /** a tap leads on, which an arrow says */
  onPress?: () => void
}

export function Row({title, required, value, lines = 1, right, note, onPress}: Props) {
  const content = (
    <>
      <View style={styles.line}>
        {required && <Image accessibilityLabel="必填" source={icons.required} style={styles.star} />}
        <Text style={styles.title}>{title}</Text>
        <Text style={styles.value} numberOfLines={lines}>
          {value}
        </Text>
        {right}
        {onPress && <Image source={icons.right} style={styles.arrow} />}
      </View>
      {note ? (
        <Text style={styles.note} numberOfLines={3}>
          {note}
        </Text>
      ) : null}
    </>
  )
  // A disabled button would disable the switch in it, too.
  if (!onPress) return <View style={styles.row}>{content}</View>
  return (
    <Pressable touch="row" style={styles.row} onPress={onPress}>
      {content}
    </Pressable>
  )
}

const {scaleSize} = phoneDesign
const thin = StyleSheet.hairlineWidth

const styles = StyleSheet.create({
  card: {
    marginTop: scaleSize(12),
    marginHorizontal: scaleSize(12),
    borderRadius: scaleSize(12),
    overflow: 'hidden',
    backgroundColor: colours.white,
  },
  // Each row draws the line above itself. The first one's lies outside the card.
  rows: {marginTop: -thin},
  row: {paddingHorizontal: scaleSize(16), borderTopWidth: thin, borderTopColor: colours.line},
  line: {minHeight: scaleSize(52), flexDirection: 'row', alignItems: 'center'},
  star: {width: scaleSize(8), height: scaleSize(8), marginRight: scaleSize(4)},
  title: {fontSize: scaleSize(16), color: colours.title},
  value: {flex: 1, marginLeft: scaleSize(16), textAlign: 'right', fontSize: scaleSize(14), color: colours.content},
  arrow: {width: scaleSize(16), height: scaleSize(16), marginLeft: scaleSize(4)},
  note: {
    marginTop: -scaleSize(6),
    marginBottom: scaleSize(12),
    fontSize: scaleSize(13),
    lineHeight: scaleSize(19),
    color: colours.content,
  },
})
