import {Image, StyleSheet, View, type ImageSourcePropType} from 'react-native'
import {Attachments} from '../../files/Attachments'
import {useViewer} from '../../files/viewer'
import {DetailCard} from '../../office/DetailCard'
import {colours} from '../../ui/colours'
import {inWidth} from '../../ui/pictures/storedPicture'
import {Pressable} from '../../ui/Press'
import {officeDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {ApprovalUtils} from '../ApprovalUtils'
import {ApprovalImages} from '../Assets/images'
import {StaffAvatar} from '../Components/StaffAvatar'
import {approvalFiles} from '../files'
import {ApprovalSessionStore} from '../session'
import type {Row, Stop, Timeline} from './timeline'

const {Common} = ApprovalImages

const marks: Record<Stop['mark'], {icon: ImageSourcePropType; line: string}> = {
  passed: {icon: Common.approval_pass, line: 'pass'},
  refused: {icon: Common.reject, line: 'reject'},
  open: {icon: Common.approval_header, line: 'default'},
}

const dark = colours.chatTitle
const wordColours: Record<string, string> = {审批中: colours.main, 已撤销: colours.alert}

/** State of the whole process -> how the way ends. */
const ends: Record<number, {icon: ImageSourcePropType; text: string; colour: string}> = {
  1: {icon: Common.cexiao, text: '已撤销', colour: dark},
  2: {icon: Common.reject, text: '审批拒绝', colour: colours.alert},
  3: {icon: Common.approval_pass, text: '审批通过', colour: colours.main},
  4: {icon: Common.approval_end, text: '结束', colour: colours.quiet},
}

/** The way of an approval through its approvers, and what each of them said. */
export function ApprovalFlowCard({timeline: {stops, state}}: {timeline: Timeline}) {
  const end = ends[state]
  return (
    <DetailCard title="审批流程">
      {stops.map((stop, at) => (
        <FlowStop key={at} stop={stop} />
      ))}
      {end && (
        <View style={styles.end}>
          <Image source={end.icon} style={styles.icon} />
          <Text style={[styles.endText, {color: end.colour}]}>{end.text}</Text>
        </View>
      )}
    </DetailCard>
  )
}

function FlowStop({stop: {applicant, title, mark, word, note, repeal, rows}}: {stop: Stop}) {
  const {staffId} = ApprovalSessionStore.useSession(now => now.userInfo)
  const {icon, line} = marks[mark]
  const name = applicant?.id === staffId ? '我' : applicant?.name
  return (
    <View style={styles.stop}>
      <View style={styles.rail}>
        {applicant ? (
          <StaffAvatar nameless who={applicant} size={iconSize} radius={iconSize / 2} />
        ) : (
          <Image source={icon} style={styles.icon} />
        )}
        <View style={styles.line}>
          <View style={[styles.dashes, {borderColor: ApprovalUtils.getApprovalLineColor(line)}]} />
        </View>
      </View>
      <View style={styles.content}>
        <View style={styles.head}>
          <View style={styles.heading}>
            <Text style={styles.title} numberOfLines={1}>
              {name ?? title}
            </Text>
            <Text style={[styles.word, {color: wordColours[word] ?? dark}]}>{word}</Text>
          </View>
          {note !== '' && <Text style={styles.small}>{note}</Text>}
        </View>
        {repeal && (
          <View style={styles.words}>
            <Said caption="撤销时间" text={repeal.time} />
            <Said caption="撤销原因" text={repeal.reason} />
            <Attachments source={approvalFiles} files={repeal.files} />
          </View>
        )}
        {rows.map((row, at) => (
          <FlowRow key={at} row={row} />
        ))}
      </View>
    </View>
  )
}

const AGREED = 5

function FlowRow({row: {who, state, to, moved, time, said, files, signature}}: {row: Row}) {
  const isDone = state === AGREED || to !== undefined
  return (
    <View>
      <View style={styles.row}>
        {moved && <Image source={Common.approval_zhuanjiao} style={styles.arrow} />}
        <StaffAvatar nameless={moved} who={who} size={scaleSize(62)} radius={scaleSize(16)} />
        <View style={styles.person}>
          <Text numberOfLines={2}>
            <Text style={[styles.name, isDone && styles.done]}>{who.name} </Text>
            <Text style={[styles.state, {color: ApprovalUtils.getProcessTextColor(state)}]}>
              {ApprovalUtils.getProcessText(state)}
            </Text>
            {to !== undefined && <Text style={styles.name}> {to}</Text>}
          </Text>
          {time !== '' && <Text style={styles.small}>{time}</Text>}
        </View>
      </View>
      {(said.length > 0 || files.length > 0 || signature !== '') && (
        <View style={[styles.words, styles.indented]}>
          {said.map(({caption, text}) => (
            <Said key={caption} caption={caption} text={text} />
          ))}
          <Attachments source={approvalFiles} files={files} />
          {signature !== '' && <Signature address={signature} />}
        </View>
      )}
    </View>
  )
}

/** A signature is much wider than it is high, and is shown whole. */
function Signature({address}: {address: string}) {
  const show = useViewer()
  return (
    <View>
      <Text style={styles.signed}>签名：</Text>
      <Pressable accessibilityRole="imagebutton" accessibilityLabel="签名1" onPress={() => show([inWidth(address, 800)], 0)}>
        <Image source={{uri: inWidth(address, 300)}} resizeMode="contain" style={styles.signature} />
      </Pressable>
    </View>
  )
}

const Said = ({caption, text}: {caption: string; text: string}) => (
  <Text style={styles.said} selectable>
    {caption !== '' && <Text style={styles.caption}>{`${caption}：`}</Text>}
    {text}
  </Text>
)

const {scaleSize} = officeDesign
const iconSize = scaleSize(64)
const ground = colours.approvals

const styles = StyleSheet.create({
  stop: {flexDirection: 'row', gap: scaleSize(20)},
  rail: {width: iconSize},
  icon: {width: iconSize, height: iconSize},
  // Only a border on all sides can be dashed on every phone. The others lie outside the line.
  line: {flex: 1, width: 1, minHeight: scaleSize(24), marginVertical: scaleSize(8), alignSelf: 'center', overflow: 'hidden'},
  dashes: {flex: 1, width: 8, marginVertical: -1, borderWidth: 1, borderStyle: 'dashed'},
  content: {flex: 1, paddingBottom: scaleSize(28)},
  head: {minHeight: iconSize, justifyContent: 'center'},
  heading: {flexDirection: 'row', alignItems: 'baseline', gap: scaleSize(16)},
  title: {flexShrink: 1, fontSize: scaleSize(32), color: dark},
  word: {fontSize: scaleSize(32), fontWeight: 'bold'},
  small: {marginTop: scaleSize(4), fontSize: scaleSize(22), color: colours.tips},
  row: {flexDirection: 'row', alignItems: 'center', gap: scaleSize(16), marginTop: scaleSize(20)},
  arrow: {width: scaleSize(24), height: scaleSize(24)},
  person: {flex: 1},
  name: {fontSize: scaleSize(26), color: dark},
  done: {color: colours.quiet},
  state: {fontSize: scaleSize(26), fontWeight: 'bold'},
  words: {
    gap: scaleSize(12),
    marginTop: scaleSize(12),
    padding: scaleSize(20),
    borderRadius: scaleSize(12),
    backgroundColor: ground,
  },
  indented: {marginLeft: scaleSize(78)},
  said: {fontSize: scaleSize(26), lineHeight: scaleSize(38), color: dark},
  caption: {color: colours.quiet},
  signed: {marginBottom: scaleSize(12), fontSize: scaleSize(26), color: colours.content},
  signature: {width: scaleSize(210), height: scaleSize(105), borderRadius: scaleSize(8), backgroundColor: colours.white},
  end: {flexDirection: 'row', alignItems: 'center', gap: scaleSize(20)},
  endText: {fontSize: scaleSize(32), fontWeight: 'bold'},
})
