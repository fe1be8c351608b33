import {useRef, type ComponentRef, type ReactNode} from 'react'
import {Image, StyleSheet, View, type ImageSourcePropType} from 'react-native'
import {contentOf} from '../../chat/content'
import {ChatImages} from '../../chat/images'
import {useMenuAt} from '../../chat/parts/useMenuAt'
import {ImMessageType as Type, type ImSessionRecord} from '../../chat/records'
import {useMessages, useRoom} from '../../chat/room'
import {dial} from '../../chat/talk/dial'
import {createGate} from '../../tasks/gate'
import {wordOf} from '../../text/json'
import {AskAgain} from '../../ui/Blank'
import {colours} from '../../ui/colours'
import {Pressable} from '../../ui/Press'
import {phoneDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {askForStatus, markCandidate, useCandidates} from './candidateStatus'

const agreed = 3

/** How a candidate can be marked: by what he is marked as. */
const marks: Record<number, {name: string; deeds: readonly (readonly [name: string, code: number])[]}> = {
  0: {
    name: '标记',
    deeds: [
      ['录用', 10001],
      ['储备', 10003],
      ['不合适', 10005],
      ['黑名单', 10007],
    ],
  },
  1: {name: '已录用', deeds: [['离职', 10002]]},
  2: {name: '已储备', deeds: [['取消储备', 10004]]},
}

/** Nothing but the way back is offered for these. */
const refused: Record<number, {lines: string; undo: string; code: number}> = {
  3: {lines: '您已设置简历为不合适，\n未来三个月将不再推荐该人才', undo: '取消不合适', code: 10006},
  4: {lines: '您已设置简历为黑名单', undo: '取消黑名单', code: 10008},
}

const mayAsk = createGate(1000)

/** What the recruiter can do with the candidate. It rests while the host is asked how things stand. */
export function HrmServerCandidateBar({dialog}: {dialog: ImSessionRecord}) {
  const {chat} = useRoom()
  const openAt = useMenuAt()
  const markButton = useRef<ComponentRef<typeof View>>(null)
  const {status, isAsked = true} = useCandidates(all => all[dialog.fid ?? '']) ?? {}
  const consent = useMessages(dialog).find(({type, isAgree}) => type === Type.EXCHANGE_PHONE && isAgree === agreed)
  const phone = (consent && wordOf(contentOf(consent).clientPhone)) || status?.clientPhone
  const hasPhone = Boolean(consent) || status?.isChangePhone

  const mark = (code: number) => status && void markCandidate(dialog, status, code)
  const refusal = status && refused[status.tag]
  if (refusal) {
    return (
      <Frame dialog={dialog}>
        <View style={styles.refusal}>
          <Text style={styles.lines}>{refusal.lines}</Text>
          <Pressable style={[styles.undo, isAsked && styles.resting]} disabled={isAsked} onPress={() => mark(refusal.code)}>
            <Text style={styles.undoName}>{refusal.undo}</Text>
          </Pressable>
        </View>
      </Frame>
    )
  }

  function exchange(): void {
    if (hasPhone) return dial(phone ?? '')
    if (!mayAsk()) return
    const content = {customerPhone: chat.me.selfPhone, content: '[发送交换电话请求]'}
    if (!chat.say('phone', dialog, content)) chat.explain(dialog)
  }

  const {name, deeds} = marks[status?.tag ?? 0] ?? marks[0]!
  const choose = () =>
    openAt(
      markButton.current,
      deeds.map(([deed, code]) => [deed, () => mark(code)]),
    )

  const {phone: phoneIcon, phoneActive, star, starActive, clock, clockActive} = ChatImages.MessageCard
  return (
    <Frame dialog={dialog}>
      <View style={styles.deeds}>
        <Item
          name={hasPhone ? '打电话' : '换电话'}
          icon={hasPhone ? phoneActive : phoneIcon}
          disabled={!status && isAsked}
          onPress={exchange}
        />
        {status || isAsked ? (
          <>
            <Item
              name={status?.isFavorite ? '取消收藏' : '收藏'}
              icon={status?.isFavorite ? starActive : star}
              disabled={isAsked}
              onPress={() => mark(status?.isFavorite ? 1002 : 1001)}
            />
            <View ref={markButton} collapsable={false} style={styles.item}>
              <Item name={name} icon={status?.tag ? clockActive : clock} disabled={isAsked} onPress={choose} />
            </View>
          </>
        ) : (
          <View style={styles.lost}>
            <AskAgain onPress={() => askForStatus(dialog)} />
          </View>
        )}
      </View>
    </Frame>
  )
}

const Frame = ({dialog, children}: {dialog: ImSessionRecord; children: ReactNode}) => (
  <View>
    {dialog.toPositionName ? <Text style={styles.position}>{dialog.toPositionName}</Text> : null}
    <View style={styles.bar}>{children}</View>
  </View>
)

type ItemProps = {name: string; icon: ImageSourcePropType; disabled: boolean; onPress: () => void}

const Item = ({name, icon, disabled, onPress}: ItemProps) => (
  <Pressable accessibilityLabel={name} disabled={disabled} style={[styles.item, disabled && styles.resting]} onPress={onPress}>
    <Image source={icon} style={styles.icon} />
    <Text style={styles.name}>{name}</Text>
  </Pressable>
)

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  position: {
    minHeight: scaleSize(24),
    paddingTop: scaleSize(6),
    textAlign: 'center',
    fontSize: scaleSize(12),
    color: colours.quiet,
    backgroundColor: colours.white,
  },
  bar: {backgroundColor: colours.white},
  deeds: {minHeight: scaleSize(68), flexDirection: 'row', paddingVertical: scaleSize(8)},
  lost: {flex: 2, justifyContent: 'center'},
  resting: {opacity: 0.4},
  item: {flex: 1, alignSelf: 'stretch', alignItems: 'center', justifyContent: 'center', gap: scaleSize(4)},
  icon: {width: scaleSize(20), height: scaleSize(20)},
  name: {fontSize: scaleSize(12), color: colours.chatTitle},
  refusal: {alignItems: 'center', gap: scaleSize(12), paddingTop: scaleSize(16)},
  lines: {textAlign: 'center', fontSize: scaleSize(14), lineHeight: scaleSize(22), color: colours.chatTitle},
  undo: {
    width: '100%',
    height: scaleSize(44),
    alignItems: 'center',
    justifyContent: 'center',
    borderTopWidth: 1,
    borderTopColor: colours.frame,
  },
  undoName: {fontSize: scaleSize(14), fontWeight: 'bold', color: colours.recruiting},
})
