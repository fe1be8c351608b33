import {Image, StyleSheet, View, type ImageSourcePropType} from 'react-native'
import {useLogin} from '../../hostpage/hooks'
import {useOnce} from '../../tasks/useOnce'
import {colours} from '../../ui/colours'
import {useOverlays} from '../../ui/overlays/overlays'
import {Pressable} from '../../ui/Press'
import {officeDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {ApprovalApi} from '../api'
import {ApprovalImages} from '../Assets/images'
import {noticeTypes, type ListScreen} from '../records'
import {ApprovalSessionStore} from '../session'
import {ApprovalCard} from './ApprovalCard'
import {useApprovalList, type ApprovalList} from './approvalList'
import {ApprovalRows} from './ApprovalRows'
import {tagsOf} from './tags'

type Props = {
  list: ApprovalList
  source: ListScreen
  onNoticesSeen?: () => void
}

/** Approvals copied to the user. They can be narrowed to unread ones, and all marked as read. */
export function ApprovalCopyToMyList({list, source, onNoticesSeen}: Props) {
  const overlays = useOverlays()
  const login = useLogin()
  const {form} = useApprovalList(list)
  const {Common} = ApprovalImages

  const toggleUnread = () => list.apply({kind: 'unread', only: !form.showUnread}, {empties: false})

  const [readAll, reading] = useOnce(async () => {
    if (login !== 'in') return
    const {userId} = ApprovalSessionStore.userInfo
    if (!(await ApprovalApi.batchRead({userId, msgType: 1})).done) return
    overlays.toast('批量已读成功')
    void list.pager.first()
    if ((await ApprovalApi.updateApprovedData({msgType: noticeTypes.copied, userId})).done) onNoticesSeen?.()
  })

  return (
    <>
      <View style={styles.bar}>
        <Tool
          text="只看未读"
          picture={form.showUnread ? Common.showUnreadActive : Common.showUnread}
          selected={!!form.showUnread}
          onPress={toggleUnread}
        />
        <Tool text="批量已读" picture={Common.batch} busy={reading} onPress={readAll} />
      </View>
      <ApprovalRows
        list={list}
        source={source}
        draw={(row, open) => (
          <ApprovalCard
            record={row}
            person={{id: row.sysUserId, name: row.applyPeople}}
            tags={tagsOf('copied', row)}
            pinned={row.type === '1'}
            onPress={() => {
              open()
              list.setRead(row.processInstanceId, true)
            }}>
            {row.isView === '未读' || row.isView === '已读' ? (
              <Text style={[styles.mark, row.isView === '未读' && styles.unread]}>{row.isView}</Text>
            ) : null}
          </ApprovalCard>
        )}
      />
    </>
  )
}

type ToolProps = {text: string; picture: ImageSourcePropType; selected?: boolean; busy?: boolean; onPress: () => void}

function Tool({text, picture, selected, busy, onPress}: ToolProps) {
  return (
    <Pressable accessibilityState={{selected, busy}} hitSlop={8} style={[styles.tool, busy && styles.busy]} onPress={onPress}>
      <Image source={picture} style={styles.icon} />
      <Text style={styles.toolText}>{text}</Text>
    </Pressable>
  )
}

const {scaleSize} = officeDesign

const styles = StyleSheet.create({
  busy: {opacity: 0.4},
  bar: {flexDirection: 'row', justifyContent: 'space-between', paddingHorizontal: scaleSize(32), paddingTop: scaleSize(20)},
  tool: {flexDirection: 'row', alignItems: 'center'},
  icon: {width: scaleSize(32), height: scaleSize(32), marginRight: scaleSize(10)},
  toolText: {fontSize: scaleSize(26), color: colours.content},
  mark: {fontSize: scaleSize(26), color: colours.tips},
  unread: {color: colours.alert},
})
