import {useRef, useState, type ComponentRef} from 'react'
import {Image, ScrollView, StyleSheet, View} from 'react-native'
import {CommentPrompt} from '../../comments/CommentPrompt'
import {useCommentSheet} from '../../comments/useCommentSheet'
import {useBack, useLogin} from '../../hostpage/hooks'
import {useStripColours} from '../../hostpage/strips'
import {DetailCard} from '../../office/DetailCard'
import {useFadingTitle} from '../../office/fadingTitle'
import {TitleBar} from '../../office/TitleBar'
import {useOnce} from '../../tasks/useOnce'
import {parseJson} from '../../text/json'
import {Blank} from '../../ui/Blank'
import {colours, faded} from '../../ui/colours'
import {useOverlays} from '../../ui/overlays/overlays'
import {useWaiting} from '../../ui/overlays/waiting'
import {Pressable} from '../../ui/Press'
import {officeDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {ReportImages} from '../Assets/images'
import {useReportParams} from '../navigation'
import type {Id, ReportDetail as Detail} from '../records'
import {ReportSessionStore} from '../session'
import {fieldsIn} from '../Writing/fields'
import {comment, isLiked, removeComment, toggleLike} from './actions'
import {CommentsCard} from './CommentsCard'
import {createDetailPage, useDetailPage} from './detailPage'
import {FieldView} from './FieldView'
import {PeopleCard} from './PeopleCard'
import {LikeButton, StateMark} from './ReportCard'
import {recalled, Reports, type Report} from './reports'
import {TagsCard} from './TagsCard'
import {useDetailMenu} from './useDetailMenu'
import {useReportActions} from './useReportActions'

const {Common} = ReportImages
const mostLetters = 500
const titleFades = 50

/** One report with all its fields, who has read it, and what is said about it. */
export function ReportDetail() {
  const params = useReportParams<'ReportDetail'>()
  const [page] = useState(() => createDetailPage(params))
  const {id, detail, loading, failure, comments} = useDetailPage(page)
  const report = Reports.useReport(id)
  const {toast} = useOverlays()
  const waitFor = useWaiting()
  const {tell, run} = useReportActions()
  const write = useCommentSheet(mostLetters)
  const openMenu = useDetailMenu(page, params.title)
  const back = useBack()
  const scroll = useRef<ComponentRef<typeof ScrollView>>(null)
  const goesToComments = useRef(params.fromType === 1)
  const {titleStyle, scrolls} = useFadingTitle(titleFades)
  useStripColours(band, colours.white)
  // A ticket tells only after the login which report the page is for.
  const login = useLogin(() => void (id !== '' && page.load()))

  async function like(one: Report): Promise<void> {
    const outcome = await toggleLike(id)
    if (outcome?.done) toast(isLiked(one) ? '取消点赞' : '点赞成功')
    else tell(outcome)
  }
  const say = () =>
    write([ReportSessionStore.userInfo.userId, 'report', id], async (text, written) => {
      const done = tell(await comment(id, text, written))
      if (done && id === page.store.getState().id) {
        goesToComments.current = true
        // Whoever waited for the list too would think that the comment wasn't sent.
        void page.loadComments()
      }
      return done
    })
  const [remove] = useOnce(async (commentId: Id) => {
    if (!(await run(removeComment(id, commentId)))) return
    void page.loadComments()
    // The next one lies under the finger now.
    await new Promise(resolve => setTimeout(resolve, 1000))
  })
  async function turnTo(to: 'pre' | 'next'): Promise<void> {
    goesToComments.current = false
    const before = page.store.getState().id
    const fault = await waitFor(page.turnTo(to))
    if (fault) toast(fault)
    if (page.store.getState().id !== before) scroll.current?.scrollTo({y: 0, animated: false})
  }

  /** The next one is on its way. What is done now would be meant for it, and go to the one before. */
  const turning = loading && Boolean(params.reportTotal)
  const title = report ? `${report.author.name}的${report.name}` : ''
  const more = report && detail && (
    <Pressable accessibilityLabel="更多" hitSlop={12} disabled={turning} onPress={openMenu}>
      <Image source={Common.more_detail} style={styles.more} />
    </Pressable>
  )
  return (
    <View style={styles.screen}>
      <TitleBar title={title} titleStyle={titleStyle} background={band} back={back} tabBarExtraContent={more} />
      {!report || (!detail && failure) ? (
        <Blank
          waits={!detail && !failure && (id !== '' || login === 'waiting')}
          // Without a reason, a report that was here has been deleted from another page.
          failed={failure ?? id !== ''}
          again={login === 'in' ? page.load : undefined}
        />
      ) : (
        <>
          <ScrollView
            ref={scroll}
            {...scrolls}
            onScrollBeginDrag={() => (goesToComments.current = false)}
            contentContainerStyle={params.reportTotal ? styles.turnedContent : styles.content}>
            <View style={styles.head}>
              <Text style={styles.title}>{title}</Text>
              {report.createtime !== '' && <Text style={styles.time}>提交日期:{report.createtime}</Text>}
              {report.state === recalled && <StateMark state={recalled} />}
            </View>
            {detail ? (
              <>
                <Fields detail={detail} />
                <PeopleCard read={detail.read} unread={detail.unread} likes={report.likes} />
                <CommentsCard
                  comments={report.comments}
                  state={comments}
                  again={page.loadComments}
                  remove={remove}
                  onLayout={({nativeEvent}) => {
                    if (goesToComments.current) scroll.current?.scrollTo({y: nativeEvent.layout.y, animated: true})
                  }}
                />
                {/* Its sheet goes with the report: opened while the next one was on its way, it would tag the last one. */}
                <TagsCard key={id} id={id} />
              </>
            ) : (
              <View style={styles.waiting}>
                <Blank small waits />
              </View>
            )}
          </ScrollView>
          {params.reportTotal ? (
            <View style={styles.turns}>
              <Turn name="上一篇" icon={Common.icon_left} onPress={() => turnTo('pre')} />
              <Turn name="下一篇" icon={Common.icon_right} last onPress={() => turnTo('next')} />
            </View>
          ) : null}
          <View style={[styles.foot, turning && styles.still]}>
            <CommentPrompt text="请输入评论内容..." style={styles.say} onPress={say} />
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
  const {id, commitCycle, reportCycle} = report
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

type TurnProps = {name: string; icon: typeof Common.icon_left; last?: boolean; onPress: () => void}

const Turn = ({name, icon, last = false, onPress}: TurnProps) => (
  <Pressable accessibilityLabel={name} style={[styles.turn, last && styles.lastTurn]} onPress={onPress}>
    <Image source={icon} style={styles.arrow} />
    <Text style={styles.turnName}>{name}</Text>
  </Pressable>
)

const {scaleSize} = officeDesign
const band = colours.band
const ground = colours.approvals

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
    backgroundColor: colours.white,
    boxShadow: `0 2px 10px ${faded(colours.black, 0.12)}`,
  },
  lastTurn: {flexDirection: 'row-reverse'},
  arrow: {width: scaleSize(28), height: scaleSize(28)},
  turnName: {fontSize: scaleSize(28), color: colours.main},
  waiting: {alignItems: 'center', paddingTop: scaleSize(60)},
  foot: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: scaleSize(28),
    paddingVertical: scaleSize(16),
    paddingHorizontal: scaleSize(32),
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: colours.line,
    backgroundColor: colours.white,
  },
  still: {pointerEvents: 'none'},
  say: {flex: 1},
})
