import {useDeferredValue, useState} from 'react'
import {Image, ScrollView, StyleSheet, View} from 'react-native'
import {CommentPrompt} from '../../comments/CommentPrompt'
import {CommentRow} from '../../comments/CommentRow'
import {useCommentSheet} from '../../comments/useCommentSheet'
import {call} from '../../device/host'
import {useBack, useLogin} from '../../hostpage/hooks'
import {useStripColours} from '../../hostpage/strips'
import {DetailCard} from '../../office/DetailCard'
import {useFadingTitle} from '../../office/fadingTitle'
import {TitleBar} from '../../office/TitleBar'
import {useOnce} from '../../tasks/useOnce'
import {queryValue} from '../../text/addresses'
import {AskAgain, Blank} from '../../ui/Blank'
import {colours, faded} from '../../ui/colours'
import {icons} from '../../ui/icons'
import {useCover} from '../../ui/overlays/cover'
import {useOverlays} from '../../ui/overlays/overlays'
import {useWaitingSign} from '../../ui/overlays/useWaitingSign'
import {Pressable, Word} from '../../ui/Press'
import {officeDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {Tile, Tiles, tileSize} from '../../ui/Tiles'
import {ApprovalUtils} from '../ApprovalUtils'
import {ApprovalImages} from '../Assets/images'
import {StaffAvatar} from '../Components/StaffAvatar'
import {useApprovalParams} from '../navigation'
import {useOpenWithTicket} from '../openWithTicket'
import {ApprovalSessionStore, useIsMyApproval} from '../session'
import {acting} from './act'
import {ApprovalFlowCard} from './ApprovalFlowCard'
import {comment} from './around'
import {barOf, type Button, type ButtonName} from './buttons'
import {NumberCard, ValuesCard} from './ContentCards'
import {useTold, useToldByAll} from './events'
import {createApprovalPage, useApprovalPage, type Approval} from './page'
import {useButton} from './useButton'
import {useMoreMenu} from './useMoreMenu'
import type {ValueLink} from './values'

const {Common} = ApprovalImages
const RUNNING = 4
const mostLetters = 200

/** One approval: who asks for what, how it goes, and what the user can do with it. */
export function ApprovalDetails() {
  const params = useApprovalParams<'ApprovalDetails'>()
  const {procInstId, startType, approvalType, source, isFromGroupChat} = params
  const [page] = useState(createApprovalPage)
  const {approval, loading} = useApprovalPage(page)
  const {id, content, failure, timeline, post, morePage, informed, comments, neighbours, buttons, unsure} = approval
  // It lies below the fold, and the form is on screen sooner without it.
  const flow = useDeferredValue(timeline)
  const {toast} = useOverlays()
  const cover = useCover()
  const write = useCommentSheet(mostLetters, '评论不能为空')
  const [press, pressing] = useButton(page, params)
  const openMenu = useMoreMenu(page, approvalType, press)
  const isMine = useIsMyApproval()
  const isActing = acting.useIsRunning(id)
  const {titleStyle, scrolls} = useFadingTitle(titleFades, content)
  useStripColours(band, colours.white)

  const openWithTicket = useOpenWithTicket()
  const login = useLogin(() => void page.open(procInstId, startType))
  const again = () => page.done(id)
  useWaitingSign((loading || login === 'waiting') && !content)
  useTold('acted', ({id: done, next}) => page.done(done, next))
  useToldByAll(done => done && page.done(done))
  useTold('grouped', () => void page.loadGroup())
  // The arrow returns from a link first.
  const back = useBack(way => way !== 'control' || !page.leaveLink())

  function turnTo(way: 'before' | 'after'): void {
    if (!page.move(way)) toast(way === 'before' ? '没有上一条了' : '没有下一条了')
  }
  function openLink({page: address, approval: linked}: ValueLink): void {
    if (address) call('VrnApprovalModule', 'callOpenWebview', address, '')
    if (linked) void page.follow(linked)
  }
  const [openMore] = useOnce(async () => {
    const clientId = queryValue(morePage ?? '', 'clientId')
    if (!clientId) toast('当前没有clientId')
    else await cover(openWithTicket(morePage!, {title: '更多详情', clientId, channel: 'pqd', details: {processId: id}}))
  })
  const say = () =>
    write([ApprovalSessionStore.userInfo.userId, 'approval', id], async text => {
      if (!isMine() || !(await comment(id, text, comments))) return false
      toast('评论成功')
      void page.loadComments()
      return true
    })

  const title = content ? `${content.applicant}的${content.name}` : ''
  const bar = barOf(buttons, approvalType, source)
  const turns = approvalType === 1 && !isFromGroupChat && neighbours && timeline?.state === RUNNING
  return (
    <View style={styles.screen}>
      <TitleBar title={title} titleStyle={titleStyle} background={band} icon={icons.back} onPress={back} />
      {content ? (
        <ScrollView {...scrolls} contentContainerStyle={turns ? styles.turnedContent : styles.content}>
          <View style={styles.head}>
            <View style={styles.heading}>
              <Text style={styles.title}>{title}</Text>
              {timeline && <Text style={styles.state}>{ApprovalUtils.getStateText(timeline.state)}</Text>}
            </View>
            {post && <Text style={styles.post}>{[post.department, post.position].filter(Boolean).join('—')}</Text>}
          </View>
          <NumberCard key={id} number={content.number} post={post} />
          {(content.values.length > 0 || content.files.length > 0 || morePage) && (
            <ValuesCard content={content} openLink={openLink} openMore={morePage ? openMore : undefined} />
          )}
          {flow && <ApprovalFlowCard timeline={flow} />}
          {!timeline && !loading && (
            <DetailCard title="审批流程" again={again}>
              {null}
            </DetailCard>
          )}
          {informed.length > 0 && (
            <DetailCard title="抄送" count={informed.length}>
              <Tiles inset>
                {informed.map(who => (
                  <Tile key={who.id} name={who.name}>
                    <StaffAvatar who={who} size={tileSize} />
                  </Tile>
                ))}
              </Tiles>
            </DetailCard>
          )}
          <DetailCard title="评论" again={comments || loading ? undefined : page.loadComments}>
            <CommentPrompt text="请输入评论内容…" onPress={say} />
            {comments?.map(({who, ...said}, at) => (
              <CommentRow
                key={at}
                {...said}
                avatar={<StaffAvatar who={who} size={scaleSize(64)} />}
                name={who.name}
                lined={at > 0}
              />
            ))}
          </DetailCard>
        </ScrollView>
      ) : (
        <View style={styles.nothing}>{(failure || login === 'failed') && <Blank failed={failure ?? true} again={again} />}</View>
      )}
      <View>
        {turns && (
          <View style={styles.turns}>
            <Pressable accessibilityLabel="上一条" style={styles.turn} onPress={() => turnTo('before')}>
              <Image source={Common.last} style={styles.arrow} />
              <Text style={styles.turnName}>上一条</Text>
            </Pressable>
            <View style={styles.between} />
            <Pressable accessibilityLabel="下一条" style={styles.turn} onPress={() => turnTo('after')}>
              <Text style={styles.turnName}>下一条</Text>
              <Image source={Common.next} style={styles.arrow} />
            </Pressable>
          </View>
        )}
        <View style={styles.bar}>
          <Word disabled={!content} place={styles.first} style={[styles.more, !content && styles.faint]} onPress={openMenu}>
            更多
          </Word>
          {unsure && bar.length === 0 && <AskAgain failed={unsure} onPress={again} />}
          {bar.map((button, at) => (
            <Pressable
              key={at}
              disabled={isActing || pressing}
              style={({pressed}) => (pressed || isActing || pressing) && styles.faint}
              onPress={() => press(button)}>
              <Text style={styles.button}>{wordOf(button, approval)}</Text>
            </Pressable>
          ))}
        </View>
      </View>
    </View>
  )
}

const words: Partial<Record<ButtonName, string>> = {
  transfer: '转交',
  refuse: '拒绝',
  agree: '同意',
  recall: '撤回',
  markUnread: '标记未读',
  repeal: '撤销',
  urge: '催办',
  applyAgain: '重新申请',
}

const wordOf = ({name}: Button, {pinned}: Approval): string | undefined =>
  name === 'pin' ? (pinned ? '取消置顶' : '置顶') : words[name]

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
  turns: {
    position: 'absolute',
    right: scaleSize(24),
    bottom: '100%',
    height: scaleSize(72),
    flexDirection: 'row',
    alignItems: 'center',
    marginBottom: scaleSize(24),
    paddingHorizontal: scaleSize(12),
    borderRadius: scaleSize(36),
    backgroundColor: colours.white,
    boxShadow: `0 2px 10px ${faded(colours.black, 0.12)}`,
  },
  turn: {height: scaleSize(72), flexDirection: 'row', alignItems: 'center', gap: scaleSize(8), paddingHorizontal: scaleSize(16)},
  between: {width: 1, height: scaleSize(28), backgroundColor: colours.line},
  arrow: {width: scaleSize(24), height: scaleSize(24)},
  turnName: {fontSize: scaleSize(26), color: colours.content},
  bar: {
    height: scaleSize(104),
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: scaleSize(12),
    borderTopLeftRadius: scaleSize(24),
    borderTopRightRadius: scaleSize(24),
    backgroundColor: colours.white,
    boxShadow: `0 -2px 10px ${faded(colours.black, 0.04)}`,
  },
  first: {marginRight: 'auto'},
  more: {padding: scaleSize(28), fontSize: scaleSize(30), color: colours.quiet},
  button: {padding: scaleSize(28), fontSize: scaleSize(30), fontWeight: 'bold', color: colours.main},
  faint: {opacity: 0.5},
})
