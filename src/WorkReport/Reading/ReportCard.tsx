import {Image, StyleSheet, View, type ImageSourcePropType} from 'react-native'
import {briefName} from '../../text/names'
import {agoText} from '../../text/times'
import {colours} from '../../ui/colours'
import {Avatar} from '../../ui/pictures/Avatar'
import {inWidth} from '../../ui/pictures/storedPicture'
import {Pressable} from '../../ui/Press'
import {officeDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {useTimed} from '../../ui/useTimed'
import {ReportImages} from '../Assets/images'
import type {Id} from '../records'
import {urgencies, type Urgency} from '../Writing/ReportImportantModal'
import {isLiked, may, useIsLiking} from './actions'
import {Reports, type Report} from './reports'

/** What can be done with a card. Its owner does it, since drawers can't belong to a row. */
export type CardDeeds = {
  open: (id: Id, at: 'top' | 'comments') => void
  like: (id: Id) => void
  share: (id: Id) => void
  more: (id: Id) => void
  showPictures: (pictures: readonly string[], index: number) => void
}

type Props = {
  id: Id
  /** the list that it stands in */
  list: 'other' | 'mine' | 'person'
  deeds: CardDeeds
}

const {Common} = ReportImages
const marks = [
  {text: '已撤回', color: colours.tips, backgroundColor: colours.touched},
  {text: '补交', color: colours.late, backgroundColor: colours.lateGround},
]
const shownComments = 5

/** One report in a list. */
export function ReportCard({id, list, deeds}: Props) {
  const report = Reports.useReport(id)
  const ago = useTimed(() => (report ? agoText(report.createtime) : ''))
  if (!report) return null
  const {state, createtime, firstField, pictures, comments} = report
  const open = () => deeds.open(id, 'top')
  const openComments = () => deeds.open(id, 'comments')
  const hasMenu = list !== 'mine' || may.recall(report, list) || may.change(report, list)

  return (
    <View style={styles.card}>
      <Pressable onPress={open}>
        <View style={hasMenu && styles.besideMenu}>
          <CardHead
            report={report}
            time={list === 'person' ? createtime : ago}
            unread={list !== 'mine' && report.isUnread && !report.isOpened}
            lines={list === 'person' ? 1 : undefined}
          />
        </View>
        <StateMark state={state} />
        {firstField && <FirstField {...firstField} />}
      </Pressable>
      {hasMenu && (
        <Pressable accessibilityLabel="更多" hitSlop={12} style={styles.menu} onPress={() => deeds.more(id)}>
          <Image source={Common.group_omit} style={styles.icon} />
        </Pressable>
      )}
      <Pictures pictures={list === 'mine' ? pictures : [...pictures].reverse()} show={deeds.showPictures} />
      <View style={styles.deeds}>
        <Deed name="分享" icon={Common.icons_share} count={report.shareCount} onPress={() => deeds.share(id)} />
        <View style={styles.gap} />
        <Deed name="评论" icon={Common.comment} count={report.commentCount} onPress={openComments} />
        <LikeButton report={report} onPress={() => deeds.like(id)} />
      </View>
      {comments.length > 0 && (
        <Pressable style={styles.comments} onPress={openComments}>
          {comments.slice(0, shownComments).map(({fromName, content}, place) => (
            <Text key={place} style={styles.comment} numberOfLines={3}>
              <Text style={styles.writer}>{fromName} : </Text>
              {content}
            </Text>
          ))}
          {comments.length > shownComments && <Text style={styles.all}>{`查看${comments.length}条回复>>`}</Text>}
        </Pressable>
      )}
    </View>
  )
}

/** Says where a report was taken back, or came late. */
export function StateMark({state}: {state: number}) {
  const {text, ...look} = marks[state] ?? {}
  return text && <Text style={[styles.mark, look]}>{text}</Text>
}

type HeadProps = {
  report: Pick<Report, 'name' | 'state' | 'emergency'> & {author: {name: string; avatar: string}}
  time: string
  unread: boolean
  /** how many the title may take; without it as many as it needs */
  lines?: number
}

/** Whose report it is, how urgent, and from when. */
export function CardHead({report: {author, name, state, emergency}, time, unread, lines}: HeadProps) {
  const urgency = state !== 0 && urgencies[emergency as Urgency]
  return (
    <View style={styles.head}>
      <View style={styles.avatar}>
        <Avatar name={author.name} photo={author.avatar} size={scaleSize(80)} />
        {unread && <View accessibilityLabel="未读" style={styles.dot} />}
      </View>
      <View style={styles.title}>
        <View style={styles.line}>
          <Text style={styles.author} numberOfLines={lines}>
            {briefName(author.name)}的<Text style={styles.name}>{name}</Text>
          </Text>
          {urgency && <Image accessibilityLabel={urgency.name} source={urgency.icon} style={styles.urgency} />}
        </View>
        <Text style={styles.time}>{time}</Text>
      </View>
    </View>
  )
}

/** The first of a report's fields. */
export const FirstField = ({title, value}: {title: string; value: string}) => (
  <Text style={styles.field} numberOfLines={8}>
    <Text style={styles.fieldTitle}>{title} :</Text> {value}
  </Text>
)

type DeedProps = {name: string; icon: ImageSourcePropType; count: number; on?: boolean; busy?: boolean; onPress: () => void}

const Deed = ({name, icon, count, on = false, busy = false, onPress}: DeedProps) => (
  <Pressable
    accessibilityLabel={name}
    aria-valuetext={String(count)}
    accessibilityState={{selected: on, busy}}
    hitSlop={10}
    style={[styles.deed, busy && styles.busy]}
    onPress={onPress}>
    <Image source={icon} style={styles.icon} />
    {count > 0 && <Text style={[styles.count, on && styles.on]}>{count}</Text>}
  </Pressable>
)

/** A heart, with the number of those who like the report. */
export function LikeButton({report, onPress}: {report: Report; onPress: () => void}) {
  const on = isLiked(report)
  const busy = useIsLiking(report.id)
  const icon = on ? Common.ic_like : Common.ic_unlike
  return <Deed name="点赞" icon={icon} count={report.likes.length} on={on} busy={busy} onPress={onPress} />
}

const shownPictures = 9

/** One picture across the card, or several in rows of three. */
function Pictures({pictures, show}: {pictures: readonly string[]; show: CardDeeds['showPictures']}) {
  if (pictures.length === 0) return null
  const single = pictures.length === 1
  return (
    <View style={styles.pictures}>
      {pictures.slice(0, shownPictures).map((url, index) => (
        <Pressable
          key={`${index} ${url}`}
          accessibilityRole="imagebutton"
          accessibilityLabel={`图片${index + 1}`}
          style={single ? styles.single : styles.cell}
          onPress={() => show(pictures, index)}>
          <Image source={{uri: inWidth(url, single ? 800 : 300)}} style={styles.picture} />
        </Pressable>
      ))}
    </View>
  )
}

const {scaleSize} = officeDesign
const gap = scaleSize(10)

const styles = StyleSheet.create({
  card: {
    marginTop: scaleSize(20),
    marginHorizontal: scaleSize(24),
    padding: scaleSize(24),
    paddingBottom: scaleSize(20),
    borderRadius: scaleSize(16),
    backgroundColor: colours.white,
  },
  besideMenu: {paddingRight: scaleSize(40)},
  menu: {position: 'absolute', top: scaleSize(44), right: scaleSize(24)},
  head: {flexDirection: 'row', alignItems: 'center'},
  // A long title runs on below it.
  avatar: {alignSelf: 'flex-start'},
  dot: {
    position: 'absolute',
    top: -scaleSize(6),
    right: -scaleSize(6),
    width: scaleSize(20),
    height: scaleSize(20),
    borderRadius: scaleSize(10),
    borderWidth: 2,
    borderColor: colours.white,
    backgroundColor: colours.danger,
  },
  title: {flex: 1, marginHorizontal: scaleSize(20)},
  line: {flexDirection: 'row', alignItems: 'center'},
  author: {flexShrink: 1, fontSize: scaleSize(30), lineHeight: scaleSize(42), color: colours.content},
  name: {fontWeight: 'bold', color: colours.title},
  urgency: {width: scaleSize(28), height: scaleSize(28), marginLeft: scaleSize(12)},
  time: {marginTop: scaleSize(4), fontSize: scaleSize(24), color: colours.content},
  icon: {width: scaleSize(40), height: scaleSize(40)},
  mark: {
    alignSelf: 'flex-start',
    marginTop: scaleSize(16),
    paddingHorizontal: scaleSize(12),
    borderRadius: scaleSize(6),
    overflow: 'hidden',
    fontSize: scaleSize(22),
    lineHeight: scaleSize(36),
  },
  field: {marginTop: scaleSize(16), fontSize: scaleSize(28), lineHeight: scaleSize(42), color: colours.title},
  fieldTitle: {color: colours.content},
  pictures: {flexDirection: 'row', flexWrap: 'wrap', gap, marginTop: scaleSize(20)},
  single: {width: '100%', height: scaleSize(360)},
  cell: {width: (scaleSize(654) - 2 * gap - 1) / 3, height: scaleSize(208)},
  picture: {width: '100%', height: '100%', borderRadius: scaleSize(10), backgroundColor: colours.line},
  deeds: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: scaleSize(40),
    marginTop: scaleSize(20),
    paddingTop: scaleSize(20),
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: colours.line,
  },
  gap: {flex: 1},
  deed: {flexDirection: 'row', alignItems: 'center', gap: scaleSize(8)},
  busy: {opacity: 0.4},
  count: {fontSize: scaleSize(26), color: colours.quiet},
  on: {color: colours.liked},
  comments: {
    gap: scaleSize(8),
    marginTop: scaleSize(20),
    padding: scaleSize(20),
    borderRadius: scaleSize(10),
    backgroundColor: colours.reports,
  },
  comment: {fontSize: scaleSize(26), lineHeight: scaleSize(38), color: colours.title},
  writer: {color: colours.content},
  all: {fontSize: scaleSize(26), color: colours.main},
})
