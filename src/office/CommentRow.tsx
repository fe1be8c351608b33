import type {ReactNode} from 'react'
import {StyleSheet, View} from 'react-native'
import {Avatar} from '../ui/Avatar'
import {colours} from '../ui/colours'
import {officeDesign} from '../ui/scale'
import {Text} from '../ui/Text'

type Props = {
  name: string
  photo?: string | null
  time?: string
  text: string
  /** stands at the right of the time */
  tool?: ReactNode
}

/** What somebody said. */
export const CommentRow = ({name, photo, time, text, tool}: Props) => (
  <View style={styles.comment}>
    <Avatar name={name} photo={photo} size={scaleSize(64)} />
    <View style={styles.said}>
      <View style={styles.line}>
        <Text style={styles.writer} numberOfLines={1}>{name}</Text>
        <Text style={styles.time}>{time}</Text>
        {tool}
      </View>
      <Text style={styles.words} selectable>{text}</Text>
    </View>
  </View>
)

const {scaleSize} = officeDesign

const styles = StyleSheet.create({
  comment: {flexDirection: 'row', gap: scaleSize(20), paddingVertical: scaleSize(20)},
  said: {flex: 1},
  line: {flexDirection: 'row', alignItems: 'center', gap: scaleSize(16)},
  writer: {flex: 1, fontSize: scaleSize(28), color: colours.content},
  time: {fontSize: scaleSize(22), color: colours.tips},
  words: {marginTop: scaleSize(8), fontSize: scaleSize(28), lineHeight: scaleSize(42), color: colours.title},
})
