import {Image, StyleSheet, View} from 'react-native'
import {dateOf, formatTime} from '../../text/times'
import {colours} from '../../ui/colours'
import {Pressable} from '../../ui/Press'
import {phoneDesign} from '../../ui/scale'
import {Text, textScale} from '../../ui/Text'
import {useTimed} from '../../ui/useTimed'
import {withLines, wordsOf} from '../content'
import {ChatImages} from '../images'
import {isOfSystem, type ImSessionRecord} from '../records'
import {useMessages, useRoom} from '../room'
import {ChatAvatar} from './ChatAvatar'

/** The later of the times that a row knows: today's by the clock, others by the day. */
function rowTime(times: (string | number | undefined)[], now = Date.now()): string {
  const known = times.map(time => (time ? dateOf(time).getTime() : NaN)).filter(time => !Number.isNaN(time))
  const time = known.length > 0 ? Math.max(...known) : now
  const isToday = formatTime(time, 'yyyy-mm-dd') === formatTime(now, 'yyyy-mm-dd')
  return isToday ? formatTime(time, 'hh:mm').trim() : formatTime(time, 'yyyy-mm-dd').slice(2).replaceAll('-', '/')
}

type Props = {
  dialog: ImSessionRecord
  photo?: string
  gender?: number
  name?: string
  /** stands after the name */
  about?: string
  transferred?: boolean
  tags?: {text: string | undefined; filled?: boolean}[]
  /** the customer waits too long */
  warns?: boolean
  /** of the last message, and whatever else counts as one */
  times: (string | number | undefined)[]
  /** before the last message */
  label?: string
  content?: string
  /** the customer has fallen silent */
  silent?: boolean
  unread?: number
  /** without it the row only shows */
  onPress?: () => void
}

/** A dialog in the list of dialogs. Whoever has left it too soon reads here that his last words didn't arrive. */
export function DialogRow({
  dialog,
  photo,
  gender,
  name,
  about,
  transferred,
  tags,
  warns,
  times,
  label,
  content,
  silent,
  unread = 0,
  onPress,
}: Props) {
  const {look} = useRoom()
  const time = useTimed(() => rowTime(times))
  const [newest] = useMessages(dialog)
  const lost = newest?.sending?.at === 0 ? newest : undefined
  return (
    <Pressable touch="row" style={styles.row} onPress={onPress}>
      {isOfSystem(dialog) ? (
        <ChatAvatar face={ChatImages.AvatarImage.systemMsg} size={46} />
      ) : (
        <ChatAvatar photo={photo} face={look.otherFace} size={46} gender={gender} />
      )}
      <View style={styles.middle}>
        <View style={styles.line}>
          {transferred && <Image source={ChatImages.List.transfer} accessibilityLabel="转交来的" style={styles.icon} />}
          <Text style={styles.name} numberOfLines={1}>
            {name}
          </Text>
          <View style={styles.aside}>
            {about ? (
              <Text style={styles.about} numberOfLines={1}>
                {about}
              </Text>
            ) : null}
            {tags?.map(
              ({text, filled}) =>
                text && (
                  <Text key={text} style={[styles.tag, filled && styles.filled]} numberOfLines={1}>
                    {text}
                  </Text>
                ),
            )}
          </View>
          {warns && <Image source={ChatImages.List.warn} accessibilityLabel="等待过久" style={styles.icon} />}
          <Text style={styles.time}>{time}</Text>
        </View>
        <View style={styles.line}>
          {lost && <Image source={ChatImages.ChatWindow.warnIcon} accessibilityLabel="未发送" style={styles.icon} />}
          {label && !lost && <Text style={[styles.label, {color: look.accent}]}>{label}</Text>}
          <Text style={styles.content} numberOfLines={1}>
            {lost ? wordsOf(lost) : content && withLines(content)}
          </Text>
          {silent && <View accessibilityLabel="对方未回复" style={styles.silent} />}
          {unread > 0 && <Text style={styles.unread}>{unread > 99 ? '99+' : unread}</Text>}
        </View>
      </View>
    </Pressable>
  )
}

const {scaleSize} = phoneDesign
/** For what surrounds words, and has to grow with them. */
const wordSize = (size: number): number => scaleSize(size) * textScale()

const styles = StyleSheet.create({
  row: {
    minHeight: scaleSize(70),
    flexDirection: 'row',
    alignItems: 'center',
    gap: scaleSize(10),
    paddingHorizontal: scaleSize(14),
    paddingVertical: scaleSize(8),
    borderBottomWidth: 1,
    borderBottomColor: colours.screen,
    backgroundColor: colours.white,
  },
  middle: {flex: 1, gap: scaleSize(6)},
  line: {flexDirection: 'row', alignItems: 'center', gap: scaleSize(6)},
  icon: {width: scaleSize(16), height: scaleSize(16)},
  name: {maxWidth: wordSize(112), flexShrink: 1, fontSize: scaleSize(16), fontWeight: 'bold', color: colours.title},
  // What doesn't fit beside the name wraps out of sight.
  aside: {
    flexGrow: 1,
    flexBasis: 0,
    height: wordSize(18),
    flexDirection: 'row',
    flexWrap: 'wrap',
    gap: scaleSize(6),
    overflow: 'hidden',
  },
  about: {maxWidth: '100%', fontSize: scaleSize(12), lineHeight: scaleSize(18), color: colours.remark},
  tag: {
    maxWidth: '100%',
    paddingHorizontal: scaleSize(5),
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: colours.tips,
    borderRadius: scaleSize(4),
    overflow: 'hidden',
    fontSize: scaleSize(10),
    lineHeight: scaleSize(16),
    color: colours.content,
  },
  filled: {
    borderColor: colours.hint,
    backgroundColor: colours.hint,
    color: colours.main,
  },
  time: {fontSize: scaleSize(12), color: colours.content},
  label: {fontSize: scaleSize(13)},
  content: {flex: 1, fontSize: scaleSize(13), color: colours.content},
  silent: {width: scaleSize(7), height: scaleSize(7), borderRadius: scaleSize(4), backgroundColor: colours.unread},
  unread: {
    minWidth: wordSize(18),
    lineHeight: scaleSize(18),
    paddingHorizontal: scaleSize(6),
    borderRadius: scaleSize(18),
    overflow: 'hidden',
    textAlign: 'center',
    fontSize: scaleSize(11),
    color: colours.white,
    backgroundColor: colours.danger,
  },
})
