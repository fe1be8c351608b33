import type {ReactNode} from 'react'
import {Image, StyleSheet, View} from 'react-native'
import {colours} from '../ui/colours'
import {icons} from '../ui/icons'
import {Pressable} from '../ui/Press'
import {phoneDesign} from '../ui/scale'
import {Text} from '../ui/Text'

type Props = {
  avatar: ReactNode
  name: string
  time?: string
  text: string
  /** a thin line parts it from the one above */
  lined?: boolean
  /** Where comments are answered, the time stands beside the way to do so. */
  onReply?: () => void
  onRemove?: () => void
}

/** What somebody said, in a list of comments. */
export function CommentRow({avatar, name, time, text, lined, onReply, onRemove}: Props) {
  return (
    <View style={[styles.row, lined && styles.lined]}>
      {avatar}
      <View style={styles.said}>
        <View style={styles.line}>
          <Text style={styles.name} numberOfLines={1}>
            {name}
          </Text>
          {!onReply && <Text style={styles.time}>{time}</Text>}
          {onRemove && (
            <Pressable accessibilityLabel="删除评论" hitSlop={12} onPress={onRemove}>
              <Image source={icons.forget} style={styles.remove} />
            </Pressable>
          )}
        </View>
        <Text style={styles.text} selectable>
          {text}
        </Text>
        {onReply && (
          <View style={styles.line}>
            <Text style={styles.time}>{time} · </Text>
            <Pressable hitSlop={10} onPress={onReply}>
              <Text style={styles.reply}>回复</Text>
            </Pressable>
          </View>
        )}
      </View>
    </View>
  )
}

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  row: {flexDirection: 'row', gap: scaleSize(10), paddingVertical: scaleSize(10)},
  lined: {borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: colours.line},
  said: {flex: 1, gap: scaleSize(4)},
  line: {flexDirection: 'row', alignItems: 'center'},
  name: {flex: 1, marginRight: scaleSize(8), fontSize: scaleSize(14), color: colours.content},
  time: {fontSize: scaleSize(12), color: colours.content},
  remove: {width: scaleSize(16), height: scaleSize(16), marginLeft: scaleSize(8)},
  text: {fontSize: scaleSize(15), lineHeight: scaleSize(22), color: colours.title},
  reply: {fontSize: scaleSize(12), color: colours.main},
})
