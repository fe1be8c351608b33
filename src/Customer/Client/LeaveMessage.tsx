import {useState} from 'react'
import {ScrollView, StyleSheet, type TextInputProps} from 'react-native'
import {PagePanel} from '../../chat/parts/PagePanel'
import {TopBar} from '../../chat/parts/TopBar'
import {useLogin, useLoginAgain} from '../../hostpage/hooks'
import {useUnfinished} from '../../hostpage/useUnfinished'
import {useOnce} from '../../tasks/useOnce'
import {colours} from '../../ui/colours'
import {AboveKeyboard} from '../../ui/keyboard'
import {BarButton} from '../../ui/NavBar'
import {phoneDesign} from '../../ui/scale'
import {Input} from '../../ui/Text'
import {clientChat, CustomerApi, service, toast} from './clientChat'

const phonePattern = /^1\d{10}$/
const mailPattern = /^[A-Za-z0-9]+([_.][A-Za-z0-9]+)*@([A-Za-z0-9-]+\.)+[A-Za-z]{2,6}$/

type Written = {context: string; phone: string; email: string}
const nothing: Written = {context: '', phone: '', email: ''}

/** What is wrong with a message before it can be left. */
function faultIn({context, phone, email}: Written): string | undefined {
  if (!context.trim()) return '内容不能为空'
  if (!phone.trim()) return '手机号不能为空'
  if (!phonePattern.test(phone)) return '手机号错误'
  return email && !mailPattern.test(email) ? '请填写正确的邮箱' : undefined
}

/** For the times when nobody serves. */
export function LeaveMessage() {
  const {me} = clientChat
  const [to, setTo] = useState({channelNo: '', sno: ''})
  // A slow line may log in only now, and another page may open the chat of another channel later.
  const login = useLogin(() =>
    setTo(known => (known.channelNo ? known : {channelNo: me.channelNo, sno: service.current().sno ?? ''})),
  )
  const logInAgain = useLoginAgain()
  const place = me.userId && `left message ${me.userId} ${me.channelNo}`
  const {written, change, back, done, failed} = useUnfinished(place, nothing)

  const [submit, busy] = useOnce(async () => {
    const fault = faultIn(written)
    if (fault) return toast(fault)
    if (login === 'failed') logInAgain()
    if (login !== 'in') return toast(clientChat.profile.noLine)
    const {context, phone, email} = written
    const {userId: fid, userName: fname} = me
    const comment = {context, fid, fname, phone, commentTime: '', email, picUrl: '', ...to} as const
    const reply = await CustomerApi.submitComment(comment)
    toast(reply.lost ? '网络异常' : reply.message)
    if (!reply.done) return failed()
    done()
    back()
  })

  const line = (placeholder: string, name: keyof Written, more?: TextInputProps) => (
    <Input
      {...more}
      value={written[name]}
      placeholder={placeholder}
      placeholderTextColor={colours.answer}
      style={[styles.field, more?.multiline && styles.long]}
      onChangeText={text => change({[name]: text})}
    />
  )

  return (
    <AboveKeyboard style={styles.page}>
      <TopBar title="留言" back={back} right={<BarButton text="提交" busy={busy} onPress={submit} />} />
      <PagePanel>
        <ScrollView contentContainerStyle={styles.form} keyboardShouldPersistTaps="handled">
          {line('请填写留言内容（必填）', 'context', {multiline: true, maxLength: 1000})}
          {line('请填写手机号码（必填）', 'phone', {maxLength: 11, keyboardType: 'number-pad'})}
          {line('请填写邮箱', 'email', {keyboardType: 'email-address', autoCapitalize: 'none'})}
        </ScrollView>
      </PagePanel>
    </AboveKeyboard>
  )
}

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: colours.screen},
  form: {padding: scaleSize(16)},
  field: {
    minHeight: scaleSize(48),
    marginBottom: scaleSize(12),
    paddingHorizontal: scaleSize(14),
    paddingVertical: scaleSize(12),
    borderRadius: scaleSize(8),
    backgroundColor: colours.screen,
    fontSize: scaleSize(15),
    color: colours.title,
  },
  long: {height: scaleSize(160), textAlignVertical: 'top'},
})
