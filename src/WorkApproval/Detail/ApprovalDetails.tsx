import {useDeferredValue, useState} from 'react'
import {ScrollView, StyleSheet, View} from 'react-native'
import {CommentPrompt} from '../../comments/CommentPrompt'
import {CommentRow} from '../../comments/CommentRow'
import {useCommentSheet} from '../../comments/useCommentSheet'
import {useBack, useLogin} from '../../hostpage/hooks'
import {useStripColours} from '../../hostpage/strips'
import {DetailCard} from '../../office/DetailCard'
import {useFadingTitle} from '../../office/fadingTitle'
import {TitleBar} from '../../office/TitleBar'
import {Blank} from '../../ui/Blank'
import {colours} from '../../ui/colours'
import {useOverlays} from '../../ui/overlays/overlays'
import {useWaitingSign} from '../../ui/overlays/waiting'
import {officeDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {Tile, Tiles, tileSize} from '../../ui/Tiles'
import {ApprovalUtils} from '../ApprovalUtils'
import {StaffAvatar} from '../Components/StaffAvatar'
import {useApprovalParams} from '../navigation'
import {listTypes} from '../records'
import {ApprovalSessionStore, useIsMyApproval} from '../session'
import {ApprovalFlowCard} from './ApprovalFlowCard'
import {comment, type Comment} from './around'
import {NumberCard, ValuesCard} from './ContentCards'
import {useTold, useToldByAll} from './events'
import {Foot} from './Foot'
import {createApprovalPage, useApprovalPage} from './page'
import type {Who} from './timeline'

const RUNNING = 4
const mostLetters = 200

/** One approval: who asks for what, how it goes, and what the user can do with it. */
export function ApprovalDetails() {
  const {procInstId, startType, approvalType, isFromGroupChat} = useApprovalParams<'ApprovalDetails'>()
  const [page] = useState(createApprovalPage)
  const {approval, loading} = useApprovalPage(page)
  const {id, content, failure, timeline, post, informed, comments, lacksComments, neighbours} = approval
  // It lies below the fold, and the form is on screen sooner without it. A busy phone has the former approval's for a while.
  const flow = useDeferredValue(timeline)
  const {toast} = useOverlays()
  const write = useCommentSheet(mostLetters, '评论不能为空')
  const isMine = useIsMyApproval()
  const {titleStyle, scrolls} = useFadingTitle(titleFades, content)
  useStripColours(band, colours.white)

  const again = () => page.done(id)
  // For another company the approval on show is asked for anew, to which the user may have gone on.
  const login = useLogin(() => void (id ? again() : page.open(procInstId, startType)))
  useWaitingSign((loading || login === 'waiting') && !content)
  useTold('acted', ({id: done, next}) => page.done(done, next))
  useToldByAll(done => done && page.done(done))
  useTold('grouped', () => void page.loadGroup())
  // The arrow returns from a link first.
  const back = useBack(way => way !== 'control' || !page.leaveLink())

  const say = () =>
    write([ApprovalSessionStore.userInfo.userId, 'approval', id], async (text, written) => {
      if (!isMine() || !(await comment(id, text, written, comments))) return false
      toast('评论成功')
      void page.loadComments()
      return true
    })

  const title = content ? `${content.applicant}的${content.name}` : ''
  const turns = approvalType === listTypes.pending && !isFromGroupChat && neighbours !== undefined && timeline?.state === RUNNING
  return (
    <View style={styles.screen}>
      <TitleBar title={title} titleStyle={titleStyle} background={band} back={back} />
      {content ? (
        <ScrollView {...scrolls} contentContainerStyle={turns ? styles.turnedContent : styles.content}>
          <View style={styles.head}>
            <View style={styles.heading}>
              <Text style={styles.title}>{title}</Text>
              {timeline && <Text style={styles.state}>{ApprovalUtils.getStateText(timeline.state)}</Text>}
            </View>
            {/* It may come later than the form, and has its room from the start. */}
            <Text style={styles.post}>{[post?.department, post?.position].filter(Boolean).join('—') || ' '}</Text>
          </View>
          <NumberCard key={id} number={content.number} post={post} />
          <ValuesCard page={page} content={content} />
          {/* What stands below the flow comes with it, and doesn't move. */}
          {(timeline ? flow === timeline : !loading) && (
            <>
              {timeline ? (
                <ApprovalFlowCard timeline={timeline} />
              ) : (
                <DetailCard title="审批流程" again={again}>
                  {null}
                </DetailCard>
              )}
              <InformedCard people={informed} />
              <CommentsCard comments={comments} again={lacksComments ? page.loadComments : undefined} say={say} />
            </>
          )}
        </ScrollView>
      ) : (
        <View style={styles.nothing}>{(failure || login === 'failed') && <Blank failed={failure ?? true} again={again} />}</View>
      )}
      <Foot page={page} turns={turns} again={again} />
    </View>
  )
}

/** Who hears of an approval. */
const InformedCard = ({people}: {people: Who[]}) =>
  people.length > 0 && (
    <DetailCard title="抄送" count={people.length}>
      <Tiles inset>
        {people.map((who, at) => (
          <Tile key={at} name={who.name}>
            <StaffAvatar who={who} size={tileSize} />
          </Tile>
        ))}
      </Tiles>
    </DetailCard>
  )

type CommentsProps = {comments?: Comment[]; again?: () => void; say: () => void}

/** What is said about it. */
const CommentsCard = ({comments, again, say}: CommentsProps) => (
  <DetailCard title="评论" again={again}>
    <CommentPrompt text="请输入评论内容…" onPress={say} />
    {comments?.map(({who, ...said}, at) => (
      <CommentRow key={at} {...said} avatar={<StaffAvatar who={who} size={scaleSize(64)} />} name={who.name} lined={at > 0} />
    ))}
  </DetailCard>
)

const {scaleSize} = officeDesign
const band = colours.band
const ground = colours.approvals
const titleFades = 100

const styles = StyleSheet.create({
  screen: {flex: 1, backgroundColor: ground},
  nothing: {flex: 1},
  content: {paddingBottom: scaleSize(40)},
  turnedContent: {paddingBottom: scaleSize(130)},
  head: {padding: scaleSize(32), paddingBottom: scaleSize(24), backgroundImage: `linear-gradient(to bottom, ${band}, ${ground})`},
  heading: {flexDirection: 'row', alignItems: 'flex-start', gap: scaleSize(20)},
  title: {flexShrink: 1, fontSize: scaleSize(40), lineHeight: scaleSize(56), fontWeight: 'bold', color: colours.title},
  state: {
    marginTop: scaleSize(8),
    paddingHorizontal: scaleSize(12),
    borderWidth: 1,
    borderColor: colours.pending,
    borderRadius: scaleSize(8),
    fontSize: scaleSize(22),
    lineHeight: scaleSize(36),
    color: colours.pending,
  },
  post: {marginTop: scaleSize(8), fontSize: scaleSize(26), color: colours.content},
})
