import {useState} from 'react'
import {Image, StyleSheet, View} from 'react-native'
import {Attachments} from '../../files/Attachments'
import {openOnHost} from '../../hostpage/openOnHost'
import {DetailCard} from '../../office/DetailCard'
import {useOnce} from '../../tasks/useOnce'
import {queryValue} from '../../text/addresses'
import {colours} from '../../ui/colours'
import {useOverlays} from '../../ui/overlays/overlays'
import {useCover} from '../../ui/overlays/waiting'
import {Pressable, Word} from '../../ui/Press'
import {officeDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {ApprovalImages} from '../Assets/images'
import {approvalFiles} from '../files'
import {useOpenWithTicket} from '../openWithTicket'
import type {Content, Post} from './content'
import {useApprovalPage, type ApprovalPage} from './page'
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

/** What was filled in. */
export function ValuesCard({page, content: {values, files}}: {page: ApprovalPage; content: Content}) {
  const {id, morePage} = useApprovalPage(page).approval
  const {toast} = useOverlays()
  const cover = useCover()
  const openWithTicket = useOpenWithTicket()

  function openLink({page: address, approval}: ValueLink): void {
    if (address) openOnHost('VrnApprovalModule', 'callOpenWebview', address, '')
    if (approval) void page.follow(approval)
  }
  /** What the business system knows beyond that. */
  const [openMore] = useOnce(async () => {
    const clientId = queryValue(morePage ?? '', 'clientId')
    if (!clientId) toast('当前没有clientId')
    else await cover(openWithTicket(morePage!, {title: '更多详情', clientId, channel: 'pqd', details: {processId: id}}))
  })

  if (values.length === 0 && files.length === 0 && !morePage) return null
  return (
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
        {!!morePage && (
          <Pressable style={styles.more} onPress={openMore}>
            <Image source={Common.moreDetail} style={styles.moreIcon} />
            <Text style={styles.moreText}>更多详情</Text>
          </Pressable>
        )}
        <Attachments source={approvalFiles} files={files} />
      </View>
    </DetailCard>
  )
}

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
