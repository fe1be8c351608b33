import {useState} from 'react'
import {Image, ScrollView, StyleSheet} from 'react-native'
import {useAnswer} from '../../http/useAnswer'
import {Choices} from '../../office/Choices'
import {DayRange} from '../../office/DayRange'
import {Sheet} from '../../office/Sheet'
import {PersonTile} from '../../people/PersonTile'
import {Blank} from '../../ui/Blank'
import {colours} from '../../ui/colours'
import {icons} from '../../ui/icons'
import {useDrawer} from '../../ui/overlays/drawers'
import {useOverlays} from '../../ui/overlays/overlays'
import {useDay} from '../../ui/overlays/wheels'
import {Pressable} from '../../ui/Press'
import {officeDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {DeedTile, Tiles} from '../../ui/Tiles'
import {ReportApi} from '../api'
import {useTemplateAnswer} from '../Components/templates'
import {usePickPeople} from '../pickPeople'
import type {Id} from '../records'
import {ReportSessionStore} from '../session'
import {urgencies} from '../Writing/ReportImportantModal'
import {nothingChosen, readStates, type Option, type ReportFeedFilter, type Tab} from './filter'
import {useTeamChoice} from './ReportMyTeamModal'

/** `await openFilter(tab, filter)`: what the tab is to be narrowed to; `filter` is what it was. */
export function useFilterSheet(): (tab: Tab, filter?: ReportFeedFilter) => Promise<ReportFeedFilter | undefined> {
  return useDrawer<ReportFeedFilter, [Tab, ReportFeedFilter?]>((answer, tab, filter) => (
    <ReportFilterModal tab={tab} given={filter} answer={answer} />
  ))
}

const urgencyOptions = ([1, 2, 3] as const).map(code => ({code, name: urgencies[code].name}))
const placeholders = ['开始时间', '结束时间'] as const

const toggled = (chosen: readonly Option[], options: readonly Option[], tapped: Id): readonly Option[] =>
  chosen.some(({code}) => code === tapped)
    ? chosen.filter(({code}) => code !== tapped)
    : [...chosen, ...options.filter(({code}) => code === tapped)]

/** Those that are still offered, in their order. Options that couldn't be loaded leave the choice as it was. */
const offered = (chosen: readonly Option[], options: readonly Option[]): readonly Option[] =>
  options.length === 0 ? chosen : options.filter(option => chosen.some(({code}) => code === option.code))

type Props = {tab: Tab; given?: ReportFeedFilter; answer: (filter?: ReportFeedFilter) => void}

function ReportFilterModal({tab, given = nothingChosen, answer}: Props) {
  const {toast} = useOverlays()
  const pickDay = useDay()
  const pickPeople = usePickPeople()
  const pickTeam = useTeamChoice()
  const templateAnswer = useTemplateAnswer('writer')
  const templates = (templateAnswer.data ?? []).map(({templateId, templateName}) => ({code: templateId, name: templateName}))
  const tagAnswer = useAnswer(['tags to filter by'], () =>
    ReportApi.queryTagByList({userId: ReportSessionStore.userInfo.userId, isUsing: 1}),
  )
  const tags = (tagAnswer.data ?? []).map(({tagId, tagValue}) => ({code: tagId, name: tagValue}))
  const [draft, setDraft] = useState(given)
  const {readState, emergency, days, team, people} = draft
  const change = (fields: Partial<ReportFeedFilter>) => setDraft(now => ({...now, ...fields}))

  async function changeDay(at: 0 | 1): Promise<void> {
    const day = await pickDay({title: `选择${placeholders[at]}`, day: days[at], from: '1970-01-01'})
    if (day) setDraft(now => ({...now, days: at === 0 ? [day, now.days[1]] : [now.days[0], day]}))
  }
  async function changeTeam(): Promise<void> {
    const chosen = await pickTeam()
    if (chosen) change({team: chosen})
  }
  async function changePeople(): Promise<void> {
    const chosen = await pickPeople({given: people, low: true})
    if (chosen) change({people: chosen})
  }

  function confirm(): void {
    const [from, to] = days
    if (from && !to) return toast('截止时间不能为空!')
    if (to && !from) return toast('开始时间不能为空!')
    if (from && to && to < from) return toast('截止时间不能小于开始时间!')
    return answer({
      ...draft,
      templates: offered(draft.templates, templates),
      tags: offered(draft.tags, tags),
      // To ask for both is to choose none.
      readState: readState || undefined,
    })
  }

  return (
    <Sheet title="筛选" onReset={() => setDraft(nothingChosen)} confirm={{onPress: confirm}}>
      <ScrollView showsVerticalScrollIndicator={false}>
        <Choices
          title="汇报模板"
          options={templates}
          chosen={draft.templates.map(({code}) => code)}
          onChoose={code => change({templates: toggled(draft.templates, templates, code)})}
          folded
        />
        {!templateAnswer.data && <Blank small {...templateAnswer.blank} />}
        {tab === 'other' && (
          <Pressable style={styles.team} onPress={changeTeam}>
            <Text style={styles.heading}>我的团队</Text>
            <Text style={[styles.teamName, team && styles.chosen]} numberOfLines={1}>
              {team?.name ?? '请选择'}
            </Text>
            <Image source={icons.right} style={styles.arrow} />
          </Pressable>
        )}
        {tab === 'other' && (
          <Choices
            title="阅读状态"
            options={readStates}
            chosen={readState}
            onChoose={code => change({readState: code === readState ? undefined : code})}
          />
        )}
        <Choices
          title="标签分类"
          options={tags}
          chosen={draft.tags.map(({code}) => code)}
          onChoose={code => change({tags: toggled(draft.tags, tags, code)})}
          folded
        />
        {!tagAnswer.data && <Blank small {...tagAnswer.blank} />}
        <Choices
          title="重要程度"
          options={urgencyOptions}
          chosen={emergency}
          onChoose={code => change({emergency: code === emergency ? undefined : code})}
        />
        <Text style={[styles.heading, styles.apart]}>筛选时间</Text>
        <DayRange
          days={[days[0] ?? placeholders[0], days[1] ?? placeholders[1]]}
          chosen={[!!days[0], !!days[1]]}
          pick={changeDay}
        />
        <Text style={[styles.heading, styles.apart]}>{tab === 'other' ? '发起人' : '接收人'}</Text>
        <Tiles inset>
          {people.map(person => (
            <PersonTile
              key={person.userId}
              person={person}
              remove={() => change({people: people.filter(other => other !== person)})}
            />
          ))}
          <DeedTile name="添加" picture={icons.addPerson} onPress={changePeople} />
        </Tiles>
      </ScrollView>
    </Sheet>
  )
}

const {scaleSize} = officeDesign

const styles = StyleSheet.create({
  heading: {fontSize: scaleSize(28), fontWeight: 'bold', color: colours.title},
  apart: {marginTop: scaleSize(32), marginBottom: scaleSize(20)},
  team: {flexDirection: 'row', alignItems: 'center', gap: scaleSize(16), paddingTop: scaleSize(32)},
  teamName: {flex: 1, textAlign: 'right', fontSize: scaleSize(28), color: colours.content},
  chosen: {color: colours.main},
  arrow: {width: scaleSize(32), height: scaleSize(32)},
})
