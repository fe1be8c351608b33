import {useState} from 'react'
import {StyleSheet} from 'react-native'
import {useBack, useLeave} from '../../hostpage/hooks'
import {askAgain} from '../../http/useAnswer'
import {FootButton} from '../../office/FootButton'
import {TitleBar} from '../../office/TitleBar'
import {Members} from '../../people/Members'
import {createPicker, useChosen} from '../../people/picker'
import {pickers} from '../../people/settings'
import {useOnce} from '../../tasks/useOnce'
import {colours} from '../../ui/colours'
import {AboveKeyboard} from '../../ui/keyboard'
import {useOverlays} from '../../ui/overlays/overlays'
import {officeDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {ReportApi} from '../api'
import {useReportParams} from '../navigation'
import {ReportSessionStore, useIsMyReport} from '../session'
import {noticesKey} from './notices'

const hints = {
  添加通知人员: '添加的汇报人员提交汇报后,将以通知的方式进行提醒',
  删除通知人员: '删除的汇报人员提交汇报后,将不再进行通知提醒',
}

const texts = {hint: '搜索', all: (ticked: number, shown: number) => `全选 (${ticked} / ${shown} )`}

/** Chooses who may notify the user from now on, or who may no longer. */
export function EditNoticePerson() {
  const {title, noticeList} = useReportParams<'EditNoticePerson'>()
  const {toast} = useOverlays()
  const [back, leave] = [useBack(), useLeave()]
  const [picker] = useState(() => createPicker({settings: pickers.notifiers}))
  const chosen = useChosen(picker)
  const isMine = useIsMyReport()

  const [confirm, busy] = useOnce(async () => {
    if (!isMine()) return
    const people = await picker.people()
    const reply = await ReportApi.updateNotifier({
      type: title === '添加通知人员' ? 1 : 0,
      userId: ReportSessionStore.userInfo.userId,
      noticeUserIds: people.map(({userId}) => userId).join(','),
    })
    if (reply.message) toast(reply.message)
    // It may have come through though nothing came back.
    if (reply.done || reply.lost) askAgain(noticesKey)
    if (reply.done) leave()
  })

  return (
    <AboveKeyboard style={styles.screen}>
      <TitleBar title={title} back={back} />
      <Text style={styles.hint}>{hints[title]}</Text>
      <Members picker={picker} people={noticeList} nothing="暂无数据" texts={texts} />
      <FootButton text="确定" busy={busy} onPress={confirm}>
        <Text style={styles.count}>{`选中: ${chosen.length}人`}</Text>
      </FootButton>
    </AboveKeyboard>
  )
}

const {scaleSize} = officeDesign

const styles = StyleSheet.create({
  screen: {flex: 1, backgroundColor: colours.reports},
  hint: {paddingHorizontal: scaleSize(32), fontSize: scaleSize(24), lineHeight: scaleSize(36), color: colours.content},
  count: {flex: 1, fontSize: scaleSize(28), color: colours.content},
})
