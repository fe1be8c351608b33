import {useEffect, useEffectEvent} from 'react'
import {Image, StyleSheet, View} from 'react-native'
import {AskAgain} from '../../ui/Blank'
import {colours, faded} from '../../ui/colours'
import {useOverlays} from '../../ui/overlays/overlays'
import {Pressable, Word} from '../../ui/Press'
import {officeDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {ApprovalImages} from '../Assets/images'
import {useTellChanged} from '../Inbox/events'
import {hasEnded} from '../Inbox/tags'
import {useApprovalParams} from '../navigation'
import {listTypes} from '../records'
import {acting} from './act'
import {barOf, type ButtonName} from './buttons'
import {useApprovalPage, type ApprovalPage} from './page'
import {useButton} from './useButton'
import {useMoreMenu} from './useMoreMenu'

const {Common} = ApprovalImages

const words: Partial<Record<ButtonName, string>> = {
  transfer: '转交',
  refuse: '拒绝',
  agree: '同意',
  recall: '撤回',
  markUnread: '标记未读',
  pin: '置顶',
  repeal: '撤销',
  urge: '催办',
  applyAgain: '重新申请',
}

type Props = {
  page: ApprovalPage
  /** the user can go on to the approvals before and after this one */
  turns: boolean
  again: () => void
}

/** What the user can do with the approval on show. */
export function Foot({page, turns, again}: Props) {
  const params = useApprovalParams<'ApprovalDetails'>()
  const {approval, loading} = useApprovalPage(page)
  const {id, content, timeline, buttons, unsure, pinned} = approval
  const [press, pressing] = useButton(page, params)
  const openMenu = useMoreMenu(page, params.approvalType, press)
  const isActing = acting.useIsRunning(id)
  const busy = isActing || pressing
  const bar = barOf(buttons, params.approvalType, params.source)

  const tellChanged = useTellChanged()
  const tellList = useEffectEvent(() => params.source && tellChanged(params.source))
  const waitsNoMore = params.approvalType === listTypes.pending && content !== undefined && !unsure && bar.length === 0
  const runsNoMore = params.runs && timeline !== undefined && hasEnded(timeline.state)
  /** Somebody else has decided it, or it was taken back. The list below would go on showing it as it was. */
  const isOver = !loading && (waitsNoMore || runsNoMore)
  useEffect(() => {
    if (isOver) tellList()
  }, [isOver])

  return (
    <View>
      <Turns shown={turns} move={page.move} />
      <View style={styles.bar}>
        <Word disabled={!content} place={styles.first} style={[styles.more, !content && styles.faint]} onPress={openMenu}>
          更多
        </Word>
        {unsure && bar.length === 0 && <AskAgain failed={unsure} onPress={again} />}
        {bar.map((button, at) => (
          <Pressable
            key={at}
            disabled={busy}
            style={({pressed}) => (pressed || busy) && styles.faint}
            onPress={() => press(button)}>
            <Text style={styles.button}>{button.name === 'pin' && pinned ? '取消置顶' : words[button.name]}</Text>
          </Pressable>
        ))}
      </View>
    </View>
  )
}

/** Hidden while the next approval is on its way, and not taken out: for whoever turns on quickly the arrows are the same ones. */
function Turns({shown, move}: {shown: boolean} & Pick<ApprovalPage, 'move'>) {
  const {toast} = useOverlays()
  function turnTo(way: 'before' | 'after'): void {
    if (!move(way)) toast(way === 'before' ? '没有上一条了' : '没有下一条了')
  }
  return (
    <View style={[styles.turns, !shown && styles.hidden]}>
      <Pressable accessibilityLabel="上一条" disabled={!shown} style={styles.turn} onPress={() => turnTo('before')}>
        <Image source={Common.last} style={styles.arrow} />
        <Text style={styles.turnName}>上一条</Text>
      </Pressable>
      <View style={styles.between} />
      <Pressable accessibilityLabel="下一条" disabled={!shown} style={styles.turn} onPress={() => turnTo('after')}>
        <Text style={styles.turnName}>下一条</Text>
        <Image source={Common.next} style={styles.arrow} />
      </Pressable>
    </View>
  )
}

const {scaleSize} = officeDesign

const styles = StyleSheet.create({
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
  hidden: {display: 'none'},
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
