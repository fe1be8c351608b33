import {useRef, useState, type ComponentRef} from 'react'
import {Image, Pressable, ScrollView, StyleSheet, View, type NativeScrollEvent} from 'react-native'
import {useBack, useLogin} from '../../hostpage/page'
import {useStripColours} from '../../hostpage/strips'
import {askAgain, useAnswer} from '../../http/useAnswer'
import {granted} from '../../http/envelope'
import {Loading, NoData} from '../../office/NoData'
import {useCommentSheet} from '../../office/TextSheet'
import {TitleBar} from '../../office/TitleBar'
import {parseJson} from '../../text/json'
import {Avatar} from '../../ui/Avatar'
import {Busy} from '../../ui/Busy'
import {colours} from '../../ui/colours'
import {icons} from '../../ui/icons'
import {useOverlays} from '../../ui/overlays'
import {officeDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {ReportApi} from '../api'
import {ReportImages} from '../Assets/images'
import {FieldView} from '../FieldView'
import {useReportParams} from '../navigation'
import type {Comment, Id, ReportDetail as Detail} from '../records'
import {ReportSessionStore} from '../session'
import {fieldsIn} from '../Writing/fields'
import {comment, isLiked, may, removeComment, toggleLike} from './actions'
import {DetailCard} from './DetailCard'
import {createDetailPage, useDetailPage} from './detailPage'
import {PeopleCard} from './PeopleCard'
import {LikeButton} from './ReportCard'
import {Reports, type Report} from './reports'
import {TagChip, useTagSheet} from './ReportTagModal'
import {useDetailMenu} from './useDetailMenu'
import {useReportActions} from './useReportActions'

const {Common} = ReportImages
const mostLetters = 500
/** The bar takes the title over while this distance is scrolled. */
const titleFades = 50

/** One report with all its fields, who has read it, and what is said about it. */
export function ReportDetail() {
  const params = useReportParams<'ReportDetail'>()
  const [page] = useState(() => createDetailPage(params))
  const {id, detail, loading, refusal} = useDetailPage(page)
  const report = Reports.useReport(id)
  const {toast} = useOverlays()
  const {tell} = useReportActions()
  const write = useCommentSheet()
  const openMenu = useDetailMenu(page, params.title)
  const back = useBack()
  const scroll = useRef<ComponentRef<typeof ScrollView>>(null)
  const goesToComments = useRef(params.fromType === 1)
  const [barTitle, setBarTitle] = useState(0)
  useStripColours(band, '#FFFFFF')
  // A ticket tells only after the login which report the page is for.
  const login = useLogin(() => void (id !== '' && page.load()))

  const scrolled = ({nativeEvent}: {nativeEvent: NativeScrollEvent}) =>
    setBarTitle(Math.min(1, Math.max(0, Math.round((nativeEvent.contentOffset.y / titleFades) * 10) / 10)))

  async function like(one: Report): Promise<void> {
    const outcome = await toggleLike(id)
    if (outcome?.done) toast(isLiked(one) ? '取消点赞' : '点赞成功')
  }
  async function say(): Promise<void> {
    await write({
      most: mostLetters,
      send: async text => {
        goesToComments.current = true
        return tell(await comment(id, text))
      },
    })
  }
  async function turnTo(to: 'pre' | 'next'): Promise<void> {
    goesToComments.current = false
    const before = page.store.getState().id
    const fault = await page.turnTo(to)
    if (fault) toast(fault)
    if (page.store.getState().id !== before) scroll.current?.scrollTo({y: 0, animated: false})
  }

  const title = report ? `${report.author.name}的${report.name}` : ''
  const more = report && detail && (
    <Pressable accessibilityRole="button" accessibilityLabel="更多" hitSlop={12} onPress={openMenu}>
      <Image source={Common.more_detail} style={styles.more} />
    </Pressable>
  )
  return (
    <View style={styles.screen}>
      <TitleBar
        title={title}
        titleStyle={{opacity: barTitle}}
        background={band}
        icon={icons.back}
        onPress={back}
        tabBarExtraContent={more}
      />
      {!report || (!detail && refusal !== undefined) ? (
        <NoData
          needLoading={refusal === undefined && login !== 'failed'}
          failed={!refusal}
          nothing={refusal}
          again={login === 'in' ? page.load : undefined}
        />
      ) : (
        <>
          <ScrollView
            ref={scroll}
            scrollEventThrottle={16}
            onScroll={scrolled}
            onScrollBeginDrag={() => (goesToComments.current = false)}
            contentContainerStyle={params.reportTotal ? styles.turnedContent : styles.content}>
            <View style={styles.head}>
              <Text style={styles.title}>{title}</Text>
              {report.createtime !== '' && <Text style={styles.time}>提交日期:{report.createtime}</Text>}
            </View>
            {detail ? (
              <>
                <Fields detail={detail} />
                <PeopleCard read={detail.read} unread={detail.unread} likes={report.likes} />
                <DetailCard
                  title="评论"
                  count={report.comments.length}
                  onLayout={({nativeEvent}) => {
                    if (goesToComments.current) scroll.current?.scrollTo({y: nativeEvent.layout.y, animated: true})
                  }}>
                  {report.comments.length === 0 && <Text style={styles.nothing}>暂无评论</Text>}
                  {report.comments.map((one, place) => (
                    <CommentRow key={one.id ?? place} comment={one} remove={async () => tell(await removeComment(id, one.id))} />
                  ))}
                </DetailCard>
                <TagsCard id={id} />
              </>
            ) : (
              <View style={styles.waiting}><Loading /></View>
            )}
          </ScrollView>
          {params.reportTotal ? (
            <View style={styles.turns}>
              <Turn name="上一篇" icon={Common.icon_left} onPress={() => turnTo('pre')} />
              <Turn name="下一篇" icon={Common.icon_right} last onPress={() => turnTo('next')} />
            </View>
          ) : null}
          {detail && loading && <View style={styles.busy}><Busy late /></View>}
          <View style={styles.foot}>
            <Text accessibilityRole="button" style={styles.say} onPress={say}>请输入评论内容...</Text>
            <LikeButton report={report} onPress={() => like(report)} />
          </View>
        </>
      )}
    </View>
  )
}

function Fields({detail: {report}}: {detail: Detail}) {
  const fields = fieldsIn(parseJson(report.templateContent))
  if (fields.length === 0) return null
  const {id, commitCycle, reportCycle = ''} = report
  return (
    <DetailCard>
      {reportCycle !== '' && (
        <View style={styles.period}>
          <Text style={styles.periodName}>所属日期</Text>
          <Text style={styles.periodValue}>{reportCycle}</Text>
        </View>
      )}
      {fields.map(field => (
        <View key={`${id} ${field.id}`} style={styles.field}>
          <FieldView field={field} cycle={commitCycle} period={reportCycle} />
        </View>
      ))}
    </DetailCard>
  )
}

function CommentRow({comment: one, remove}: {comment: Comment; remove: () => void}) {
  return (
    <View style={styles.comment}>
      <Avatar name={one.fromName} photo={one.fromAvatar} size={scaleSize(64)} />
      <View style={styles.said}>
        <View style={styles.line}>
          <Text style={styles.writer} numberOfLines={1}>{one.fromName}</Text>
          <Text style={styles.small}>{one.createTime}</Text>
          {may.removeComment(one) && (
            <Pressable accessibilityRole="button" accessibilityLabel="删除评论" hitSlop={12} onPress={remove}>
              <Image source={Common.delete_history} style={styles.remove} />
            </Pressable>
          )}
        </View>
        <Text style={styles.words} selectable>{one.content}</Text>
      </View>
    </View>
  )
}

/** The user's own tags on the report. */
function TagsCard({id}: {id: Id}) {
  const openTags = useTagSheet()
  const key = ['tags on', id]
  const {data} = useAnswer(key, () =>
    granted(ReportApi.queryTagrCheckedList({userId: ReportSessionStore.userInfo.userId, reportId: Number(id)})))
  const change = async () => {
    if (await openTags(id)) askAgain(key)
  }
  const tool = (
    <Pressable accessibilityRole="button" accessibilityLabel="添加标签" hitSlop={12} onPress={change}>
      <Image source={Common.addIcon} style={styles.add} />
    </Pressable>
  )
  return (
    <DetailCard title="标签" tool={tool}>
      <View style={styles.tags}>{data?.map(tag => <TagChip key={tag.tagId} tag={tag} />)}</View>
    </DetailCard>
  )
}

type TurnProps = {name: string; icon: typeof Common.icon_left; last?: boolean; onPress: () => void}

const Turn = ({name, icon, last = false, onPress}: TurnProps) => (
  <Pressable accessibilityRole="button" accessibilityLabel={name} style={[styles.turn, last && styles.lastTurn]} onPress={onPress}>
    <Image source={icon} style={styles.arrow} />
    <Text style={styles.turnName}>{name}</Text>
  </Pressable>
)

const {scaleSize} = officeDesign
const band = '#E1ECFA'
const ground = '#F7F7FB'

const styles = StyleSheet.create({
  screen: {flex: 1, backgroundColor: ground},
  more: {width: scaleSize(44), height: scaleSize(44)},
  content: {paddingBottom: scaleSize(40)},
  turnedContent: {paddingBottom: scaleSize(130)},
  head: {
    padding: scaleSize(32),
    paddingBottom: scaleSize(24),
    backgroundImage: `linear-gradient(to bottom, ${band}, ${ground})`,
  },
  title: {fontSize: scaleSize(40), lineHeight: scaleSize(56), fontWeight: 'bold', color: colours.title},
  time: {marginTop: scaleSize(8), fontSize: scaleSize(26), color: colours.content},
  period: {flexDirection: 'row', justifyContent: 'space-between', paddingBottom: scaleSize(24)},
  periodName: {fontSize: scaleSize(26), color: colours.content},
  periodValue: {fontSize: scaleSize(26), color: colours.title},
  field: {paddingVertical: scaleSize(24), borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: colours.line},
  nothing: {paddingVertical: scaleSize(40), textAlign: 'center', fontSize: scaleSize(26), color: colours.tips},
  comment: {flexDirection: 'row', gap: scaleSize(20), paddingVertical: scaleSize(20)},
  said: {flex: 1},
  line: {flexDirection: 'row', alignItems: 'center', gap: scaleSize(16)},
  writer: {flex: 1, fontSize: scaleSize(28), color: colours.content},
  small: {fontSize: scaleSize(22), color: colours.tips},
  remove: {width: scaleSize(32), height: scaleSize(32)},
  words: {marginTop: scaleSize(8), fontSize: scaleSize(28), lineHeight: scaleSize(42), color: colours.title},
  tags: {flexDirection: 'row', flexWrap: 'wrap', gap: scaleSize(16)},
  add: {width: scaleSize(40), height: scaleSize(40)},
  turns: {
    position: 'absolute',
    right: 0,
    bottom: scaleSize(130),
    left: 0,
    flexDirection: 'row',
    justifyContent: 'space-between',
    paddingHorizontal: scaleSize(24),
    pointerEvents: 'box-none',
  },
  turn: {
    height: scaleSize(72),
    flexDirection: 'row',
    alignItems: 'center',
    gap: scaleSize(8),
    paddingHorizontal: scaleSize(28),
    borderRadius: scaleSize(36),
    backgroundColor: '#FFFFFF',
    boxShadow: '0 2px 10px rgba(0, 0, 0, 0.12)',
  },
  lastTurn: {flexDirection: 'row-reverse'},
  arrow: {width: scaleSize(28), height: scaleSize(28)},
  turnName: {fontSize: scaleSize(28), color: colours.main},
  waiting: {alignItems: 'center', paddingTop: scaleSize(60)},
  busy: {position: 'absolute', top: '40%', alignSelf: 'center', pointerEvents: 'none'},
  foot: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: scaleSize(28),
    paddingVertical: scaleSize(16),
    paddingHorizontal: scaleSize(32),
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: colours.line,
    backgroundColor: '#FFFFFF',
  },
  say: {
    flex: 1,
    paddingHorizontal: scaleSize(28),
    borderRadius: scaleSize(36),
    overflow: 'hidden',
    fontSize: scaleSize(28),
    lineHeight: scaleSize(72),
    color: colours.tips,
    backgroundColor: '#F3F4F6',
  },
})
