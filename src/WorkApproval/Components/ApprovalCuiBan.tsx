import {useState} from 'react'
import {Image, Pressable, StyleSheet, View} from 'react-native'
import {colours} from '../../ui/colours'
import {useOverlays} from '../../ui/overlays'
import {officeDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {useOnce} from '../../ui/useOnce'
import {ApprovalApi} from '../api'
import {ApprovalImages} from '../Assets/images'
import {ApprovalSessionStore} from '../session'
import {Sheet} from '../../office/Sheet'

type Props = {
  data: {procInstId: string; taskId: string; headerName: string}
  /** closes the drawer */
  OnclickClose: () => void
}

const {notice, sms, yuYin} = ApprovalImages.Common

const ways = [
  {noticeType: 1, name: '通知催办', icon: notice},
  {noticeType: 2, name: '短信催办', icon: sms},
  {noticeType: 3, name: '语音催办', icon: yuYin},
]

/** How the approvers are to be reminded. */
export function ApprovalCuiBan({data, OnclickClose}: Props) {
  const overlays = useOverlays()
  const [chosen, choose] = useState<number>()

  const [urge, busy] = useOnce(async () => {
    const {staffId, userName} = ApprovalSessionStore.userInfo
    const reply = await ApprovalApi.smsCuiBan({
      noticeType: chosen,
      processId: data.procInstId,
      projectName: data.headerName,
      taskId: data.taskId,
      userId: staffId,
      userName,
    })
    if (reply) overlays.toast('催办成功')
    OnclickClose()
  })

  return (
    <Sheet title="选择催办方式" onClose={OnclickClose} confirm={{disabled: chosen === undefined || busy, onPress: urge}}>
      <View style={styles.ways}>
        {ways.map(({noticeType, name, icon}) => (
          <Pressable
            key={noticeType}
            accessibilityRole="radio"
            accessibilityState={{selected: noticeType === chosen}}
            style={[styles.way, noticeType === chosen && styles.chosen]}
            onPress={() => choose(noticeType)}>
            <Image source={icon} style={styles.icon} />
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
    borderWidth: 1,
    borderColor: '#EEEEEE',
    borderRadius: scaleSize(12),
  },
  icon: {width: scaleSize(56), height: scaleSize(56)},
  chosen: {borderColor: colours.main, backgroundColor: '#DFE8FC'},
  name: {fontSize: scaleSize(28), color: '#959BA6'},
  chosenName: {color: colours.main},
})
