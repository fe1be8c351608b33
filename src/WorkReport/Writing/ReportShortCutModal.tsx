import {useState} from 'react'
import {Image, ScrollView, StyleSheet, View} from 'react-native'
import {useAnswer} from '../../http/useAnswer'
import {Sheet} from '../../office/Sheet'
import {WordButton} from '../../office/WordButton'
import type {Person} from '../../people/person'
import {useOnce} from '../../tasks/useOnce'
import {recordsOf, textOf, wordOf} from '../../text/json'
import {Blank} from '../../ui/Blank'
import {colours} from '../../ui/colours'
import {icons} from '../../ui/icons'
import {useConfirm, useDrawer} from '../../ui/overlays/drawers'
import {useOverlays} from '../../ui/overlays/overlays'
import {Pressable} from '../../ui/Press'
import {officeDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {ReportApi} from '../api'
import {usersIn} from '../records'
import {ReportSessionStore} from '../session'

/** People to whom a report has gone together before. */
type Flow = {id: string; people: readonly Person[]; date: string}

const flowsIn = (list: unknown): Flow[] =>
  recordsOf(list).map(({id, userList, dateStr}) => ({id: wordOf(id), people: usersIn(userList), date: textOf(dateStr)}))

/** `await pickFlow(templateId)`: people who got such a report before, to send it to them again. */
export function useQuickFlow() {
  return useDrawer<readonly Person[], [templateId: string]>((answer, templateId) => (
    <ReportShortCutModal templateId={templateId} answer={answer} />
  ))
}

type Props = {templateId: string; answer: (people?: readonly Person[]) => void}

function ReportShortCutModal({templateId, answer}: Props) {
  const {toast} = useOverlays()
  const confirm = useConfirm()
  const {userId} = ReportSessionStore.useSession(({userInfo}) => userInfo)
  const {data, blank, refetch} = useAnswer(['quick flows', templateId], () => ReportApi.queryCopierList({userId, templateId}))
  const flows = flowsIn(data)
  const [manages, setManages] = useState(false)
  const [ticked, setTicked] = useState<readonly string[]>([])
  const [open, setOpen] = useState<readonly string[]>([])
  const toggled = (ids: readonly string[], id: string) => (ids.includes(id) ? ids.filter(one => one !== id) : [...ids, id])

  function switchMode(to: boolean) {
    setManages(to)
    setTicked([])
  }
  const tick = (id: string) => setTicked(toggled(manages ? ticked : ticked.filter(one => one === id), id))

  const [remove, removing] = useOnce(async () => {
    const ids = flows.map(({id}) => id).filter(id => ticked.includes(id))
    const reply = await ReportApi.deleteLeaderShort({userId, templateId, ids: ids.join(',')})
    if (reply.message) toast(reply.message)
    // They may be gone though nothing came back.
    if (reply.done || reply.lost) await refetch()
    if (reply.done) switchMode(false)
  })
  const [submit] = useOnce(async () => {
    const chosen = flows.find(({id}) => ticked.includes(id))
    if (!chosen) toast('请勾选!')
    else if (!manages) answer(chosen.people)
    else if (await confirm('确定删除该流程？')) remove()
  })

  return (
    <Sheet
      title="选择快捷流程"
      tool={<WordButton text={manages ? '完成' : '管理'} onPress={() => switchMode(!manages)} />}
      confirm={{text: manages ? '删除' : '确定', busy: removing, onPress: submit}}>
      <ScrollView style={styles.list}>
        {flows.length === 0 && <Blank {...blank} small text="暂无快捷流程数据" />}
        {flows.map(flow => (
          <FlowRow
            key={flow.id}
            flow={flow}
            ticked={ticked.includes(flow.id)}
            open={open.includes(flow.id)}
            onTick={() => tick(flow.id)}
            onOpen={() => setOpen(toggled(open, flow.id))}
          />
        ))}
      </ScrollView>
    </Sheet>
  )
}

type RowProps = {flow: Flow; ticked: boolean; open: boolean; onTick: () => void; onOpen: () => void}

function FlowRow({flow: {people, date}, ticked, open, onTick, onOpen}: RowProps) {
  const names = people.map(({name}) => name)
  return (
    <View style={styles.row}>
      <Pressable
        accessibilityRole="checkbox"
        accessibilityState={{checked: ticked}}
        accessibilityLabel={names.join('、')}
        style={styles.flow}
        onPress={onTick}>
        <Image source={ticked ? icons.tickOn : icons.tickOff} style={styles.tick} />
        <View style={styles.texts}>
          <View style={[styles.names, open && styles.wrapped]}>
            {names.map((name, at) => (
              <View key={at} style={styles.step}>
                {at > 0 && <Image source={icons.right} style={styles.between} />}
                <Text style={styles.name}>{name}</Text>
              </View>
            ))}
          </View>
          <Text style={styles.date}>{date}</Text>
        </View>
      </Pressable>
      <Pressable accessibilityLabel={open ? '收起' : '展开'} hitSlop={16} onPress={onOpen}>
        <Image source={icons.up} style={[styles.arrow, !open && styles.down]} />
      </Pressable>
    </View>
  )
}

const {scaleSize} = officeDesign

const styles = StyleSheet.create({
  // It stays as high as it is while they come.
  list: {height: scaleSize(600)},
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: scaleSize(20),
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: colours.line,
  },
  flow: {flex: 1, flexDirection: 'row', alignItems: 'center', gap: scaleSize(20), paddingVertical: scaleSize(24)},
  tick: {width: scaleSize(40), height: scaleSize(40)},
  texts: {flex: 1, gap: scaleSize(8)},
  names: {flexDirection: 'row', overflow: 'hidden'},
  wrapped: {flexWrap: 'wrap', rowGap: scaleSize(8)},
  step: {flexDirection: 'row', alignItems: 'center'},
  between: {width: scaleSize(24), height: scaleSize(24), marginHorizontal: scaleSize(6)},
  name: {fontSize: scaleSize(30), color: colours.title},
  date: {fontSize: scaleSize(24), color: colours.content},
  arrow: {width: scaleSize(36), height: scaleSize(36)},
  down: {transform: [{rotate: '180deg'}]},
})
