import type {ReactNode} from 'react'
import {Image, StyleSheet, View} from 'react-native'
import {useStore} from 'zustand'
import {briefName} from '../../text/names'
import {formatTime} from '../../text/times'
import {colours} from '../../ui/colours'
import {Pressable} from '../../ui/Press'
import {officeDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {ApprovalImages} from '../Assets/images'
import {ApprovalAvatar} from '../Components/ApprovalAvatar'
import type {ApprovalListRecord} from '../records'
import type {ApprovalList} from './approvalList'
import type {Tag} from './tags'

type Props = {
  record: ApprovalListRecord
  /** whose avatar stands at the left */
  person: {id: string; name: string}
  tags: Tag[]
  pinned?: boolean
  /** what stands at the right of the bottom line */
  children?: ReactNode
  onPress: () => void
}

const shownContents = 3

/** One approval in a list. */
export function ApprovalCard({record, person, tags, pinned, children, onPress}: Props) {
  const {applyPeople, applyUserDept, applyUserJob, templateTitle, auditItemName, partContents} = record
  const place = [applyUserDept, applyUserJob].filter(Boolean).join('  ')
  return (
    <View style={styles.card}>
      {pinned && <Image source={ApprovalImages.Common.toTopTriangle} style={styles.pin} />}
      <Pressable touch="row" style={styles.body} onPress={onPress}>
        <View style={styles.head}>
          <ApprovalAvatar sysUserId={person.id} userName={person.name} />
          <Text style={styles.title} numberOfLines={1}>
            {briefName(applyPeople ?? '')}的<Text style={styles.subject}>{templateTitle || auditItemName}</Text>
          </Text>
          {tags.map(({text, colour}, place) => (
            <Text key={place} style={[styles.tag, {color: colour, borderColor: colour}]}>
              {text}
            </Text>
          ))}
        </View>
        {place ? (
          <Text style={styles.place} numberOfLines={1}>
            {place}
          </Text>
        ) : null}
        {partContents?.slice(0, shownContents).map(([label, value], line) => (
          <Text key={line} style={styles.content} numberOfLines={1}>
            {label ? <Text style={styles.label}>{label}：</Text> : null}
            {value}
          </Text>
        ))}
      </Pressable>
      <View style={styles.foot}>
        <View style={styles.origin}>
          <Text style={styles.small} numberOfLines={1}>
            {record.businessKey}
          </Text>
          <Text style={styles.small}>{formatTime(record.startTime, 'yyyy-mm-dd hh:mm')}</Text>
        </View>
        {children}
      </View>
    </View>
  )
}

type Action = {word: string; onPress: () => void; busy?: boolean}

/** Words at the end of a card that can be tapped, with thin lines between them. */
export function Actions({list, actions}: {list: ApprovalList; actions: Action[]}) {
  const moves = useStore(list.store, now => now.moves)
  return (
    <View style={styles.actions}>
      {actions.map(({word, onPress, busy}, place) => (
        <View key={word} style={styles.actions}>
          {place > 0 && <View style={styles.separator} />}
          <Pressable disabled={busy || moves} style={styles.act} onPress={onPress}>
            <Text style={[styles.action, (busy || moves) && styles.busy]}>{word}</Text>
          </Pressable>
        </View>
      ))}
    </View>
  )
}

const {scaleSize} = officeDesign

const styles = StyleSheet.create({
  card: {
    marginTop: scaleSize(20),
    marginHorizontal: scaleSize(24),
    borderRadius: scaleSize(16),
    overflow: 'hidden',
    backgroundColor: colours.white,
  },
  pin: {position: 'absolute', zIndex: 1, top: 0, left: 0, width: scaleSize(25), height: scaleSize(25)},
  body: {padding: scaleSize(24), paddingBottom: scaleSize(16)},
  head: {flexDirection: 'row', alignItems: 'center'},
  title: {flex: 1, marginHorizontal: scaleSize(16), fontSize: scaleSize(30), color: colours.title},
  subject: {fontWeight: 'bold'},
  tag: {
    marginLeft: scaleSize(8),
    paddingHorizontal: scaleSize(8),
    borderWidth: 1,
    borderRadius: scaleSize(6),
    fontSize: scaleSize(22),
    lineHeight: scaleSize(32),
    fontWeight: 'bold',
  },
  place: {marginTop: scaleSize(14), fontSize: scaleSize(26), color: colours.content},
  content: {marginTop: scaleSize(10), fontSize: scaleSize(28), color: colours.title},
  label: {color: colours.content},
  foot: {
    flexDirection: 'row',
    alignItems: 'center',
    marginHorizontal: scaleSize(24),
    paddingVertical: scaleSize(16),
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: colours.line,
  },
  origin: {flex: 1},
  small: {fontSize: scaleSize(24), lineHeight: scaleSize(34), color: colours.content},
  actions: {flexDirection: 'row', alignItems: 'center'},
  // As large as a thumb, in the room that is there anyway.
  act: {margin: scaleSize(-22), padding: scaleSize(22)},
  separator: {width: 1, height: scaleSize(24), marginHorizontal: scaleSize(22), backgroundColor: colours.border},
  action: {fontSize: scaleSize(30), fontWeight: 'bold', color: colours.main},
  busy: {color: colours.tips},
})
