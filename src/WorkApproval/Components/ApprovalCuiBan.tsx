import {useState} from 'react'
import {Image, StyleSheet, View} from 'react-native'
import {isRefused} from '../../http/envelope'
import {Sheet} from '../../office/Sheet'
import {useOnce} from '../../tasks/useOnce'
import {colours} from '../../ui/colours'
import {useOverlays} from '../../ui/overlays/overlays'
import {Pressable} from '../../ui/Press'
import {officeDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {ApprovalApi} from '../api'
import {ApprovalImages} from '../Assets/images'
import {tellAll} from '../Detail/events'
import {ApprovalSessionStore, useIsMyApproval} from '../session'

type Props = {
  data: {procInstId: string; taskId: string; headerName: string}
  /** closes the drawer */
  onClose: () => void
}

const {notice, notice_white, sms, sms_white, yuYin, yuYin_white} = ApprovalImages.Common

const ways = [
  {noticeType: 1, name: '通知催办', icon: notice, iconOn: notice_white},
  {noticeType: 2, name: '短信催办', icon: sms, iconOn: sms_white},
  {noticeType: 3, name: '语音催办', icon: yuYin, iconOn: yuYin_white},
]

/** How the approvers are to be reminded. */
export function ApprovalCuiBan({data, onClose}: Props) {
  const overlays = useOverlays()
  const isMine = useIsMyApproval()
  const [chosen, choose] = useState<number>()

  const [urge, busy] = useOnce(async () => {
    if (!isMine()) return
    const {staffId, userName} = ApprovalSessionStore.userInfo
    const reply = await ApprovalApi.smsCuiBan({
      noticeType: chosen,
      processId: data.procInstId,
      projectName: data.headerName,
      taskId: data.taskId,
      userId: staffId,
      userName,
    })
    if (reply.done) overlays.toast('催办成功')
    // It has been decided, or has gone on to somebody else.
    else if (isRefused(reply)) tellAll({id: data.procInstId})
    onClose()
  })

  return (
    <Sheet title="选择催办方式" onClose={onClose} confirm={{disabled: chosen === undefined, busy, onPress: urge}}>
      <View style={styles.ways}>
        {ways.map(({noticeType, name, icon, iconOn}) => (
          <Pressable
            key={noticeType}
            accessibilityRole="radio"
            accessibilityState={{selected: noticeType === chosen}}
            style={[styles.way, noticeType === chosen && styles.chosen]}
            onPress={() => choose(noticeType)}>
            <Image source={noticeType === chosen ? iconOn : icon} style={styles.icon} />
            <Text style={[styles.name, noticeType === chosen && styles.chosenName]}>{name}</Text>
          </Pressable>
        ))}
      </View>
    </Sheet>
  )
}

const {scaleSize} = officeDesign

const styles = StyleSheet.create({
  ways: {flexDirection: 'row', gap: scaleSize(20), paddingVertical: scaleSize(40)},
  way: {
    flex: 1,
    height: scaleSize(160),
    gap: scaleSize(16),
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: scaleSize(12),
    backgroundColor: colours.screen,
  },
  icon: {width: scaleSize(56), height: scaleSize(56)},
  chosen: {backgroundColor: colours.main},
  name: {fontSize: scaleSize(28), color: colours.title},
  chosenName: {color: colours.white},
})
