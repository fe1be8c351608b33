import {useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {useBack, useLeave} from '../../hostpage/hooks'
import {askAgain} from '../../http/useAnswer'
import {useOnce} from '../../tasks/useOnce'
import {colours} from '../../ui/colours'
import {useWaiting} from '../../ui/overlays/waiting'
import {phoneDesign} from '../../ui/scale'
import {Input} from '../../ui/Text'
import {CirclePersonalApi, personalKey} from '../api'
import {CircleUtils} from '../CircleUtils'
import {CircleNavBar} from '../Components/CircleNavBar'
import {useCircleParams} from '../navigation'

/** Where users write who they are. */
export function AddIntroduction() {
  const {userId} = useCircleParams<'AddIntroduction'>()
  const back = useBack()
  const leave = useLeave()
  const waitFor = useWaiting()
  const [introduction, setIntroduction] = useState('')

  const [onConfirm] = useOnce(async () => {
    if (!introduction.trim()) return CircleUtils.showToast('请输入内容~')
    const reply = await waitFor(CirclePersonalApi.updateInfo({userId, introduction}))
    if (!reply.done) return CircleUtils.showToast(reply.message)
    CircleUtils.showToast('发布成功')
    askAgain(personalKey(userId))
    leave()
  })

  return (
    <View style={styles.screen}>
      <CircleNavBar leftText="取消" title="个人简介" showRight rightButton="发布" goBack={back} handleRightBtn={onConfirm} />
      <Input
        autoFocus
        multiline
        maxLength={150}
        placeholder="请填写..."
        placeholderTextColor={colours.tips}
        value={introduction}
        onChangeText={setIntroduction}
        style={styles.input}
      />
    </View>
  )
}

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  screen: {flex: 1, backgroundColor: colours.white},
  input: {
    height: scaleSize(220),
    padding: scaleSize(16),
    fontSize: scaleSize(16),
    lineHeight: scaleSize(24),
    color: colours.title,
    textAlignVertical: 'top',
  },
})
