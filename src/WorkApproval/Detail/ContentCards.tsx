import {useState} from 'react'
import {Image, StyleSheet, View} from 'react-native'
import {Attachments} from '../../files/Attachments'
import {DetailCard} from '../../office/DetailCard'
import {colours} from '../../ui/colours'
import {Pressable, Word} from '../../ui/Press'
import {officeDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {ApprovalImages} from '../Assets/images'
import {approvalFiles} from '../files'
import type {Content, Post} from './content'
import type {ValueLink} from './values'

const {Common} = ApprovalImages

/** Under which number an approval is kept, and where its applicant works. */
export function NumberCard({number, post}: {number: string; post?: Post}) {
  const [open, setOpen] = useState(true)
  const rows = [
    ['审批编号', number],
    ['所属公司', post?.company],
    ['所属部门', post?.department],
    ['所属岗位', post?.position],
    ['手机号码', post?.phone],
  ]
  return (
    <DetailCard>
      <Pressable
        accessibilityLabel="审批信息"
        accessibilityState={{expanded: open}}
        hitSlop={16}
        style={styles.fold}
        onPress={() => setOpen(!open)}>
        {open ? <Text style={styles.heading}>审批信息</Text> : <Line caption="审批编号" text={number} />}
        <Image source={open ? Common.bigUpIcon : Common.bigDownIcon} style={styles.foldIcon} />
      </Pressable>
      {open && (
        <View style={styles.lines}>
          {rows.map(([caption = '', text = '']) => (
            <Line key={caption} caption={caption} text={text} />
          ))}
        </View>
      )}
    </DetailCard>
  )
}

const Line = ({caption, text}: {caption: string; text: string}) => (
  <Text style={styles.line} selectable>
    <Text style={styles.caption}>{`${caption}：`}</Text>
    {text}
  </Text>
)

type Props = {
  content: Content
  openLink: (link: ValueLink) => void
  /** opens what the business system knows beyond that */
  openMore?: () => void
}

/** What was filled in. */
export const ValuesCard = ({content: {values, files}, openLink, openMore}: Props) => (
  <DetailCard>
    <View style={styles.values}>
      {values.map(({caption, text, links}, at) => (
        <View key={at} style={styles.value}>
          <Text style={styles.caption}>{caption}</Text>
          {text !== '' && (
            <Text style={styles.text} selectable>
              {text}
            </Text>
          )}
          {links.map((link, place) => (
            <Word key={place} accessibilityRole="link" style={styles.link} onPress={() => openLink(link)}>
              {link.text}
            </Word>
          ))}
        </View>
      ))}
      {openMore && (
        <Pressable style={styles.more} onPress={openMore}>
          <Image source={Common.moreDetail} style={styles.moreIcon} />
          <Text style={styles.moreText}>更多详情</Text>
        </Pressable>
      )}
      <Attachments source={approvalFiles} files={files} />
    </View>
  </DetailCard>
)

const {scaleSize} = officeDesign

const styles = StyleSheet.create({
  fold: {flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between'},
  heading: {fontSize: scaleSize(32), fontWeight: 'bold', color: colours.title},
  foldIcon: {width: scaleSize(40), height: scaleSize(40)},
  lines: {gap: scaleSize(16), marginTop: scaleSize(20)},
  line: {flexShrink: 1, fontSize: scaleSize(28), lineHeight: scaleSize(40), color: colours.title},
  caption: {fontSize: scaleSize(26), color: colours.content},
  values: {gap: scaleSize(28)},
  value: {gap: scaleSize(8)},
  text: {fontSize: scaleSize(30), lineHeight: scaleSize(44), color: colours.title},
  link: {fontSize: scaleSize(30), lineHeight: scaleSize(44), color: colours.main},
  more: {
    height: scaleSize(56),
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-start',
    gap: scaleSize(8),
    paddingHorizontal: scaleSize(20),
    borderRadius: scaleSize(28),
    backgroundColor: colours.hint,
  },
  moreIcon: {width: scaleSize(28), height: scaleSize(28)},
  moreText: {fontSize: scaleSize(26), color: colours.main},
})
