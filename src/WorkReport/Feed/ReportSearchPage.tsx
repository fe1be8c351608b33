import {useState} from 'react'
import {Image, ScrollView, StyleSheet, View} from 'react-native'
import {useAppEvent} from '../../hostpage/appEvents'
import {useBack, useLogin} from '../../hostpage/hooks'
import {SearchBox} from '../../office/SearchBox'
import {SearchHistory} from '../../office/SearchHistory'
import {TitleBar} from '../../office/TitleBar'
import {WordButton} from '../../office/WordButton'
import {colours} from '../../ui/colours'
import {icons} from '../../ui/icons'
import {AboveKeyboard} from '../../ui/keyboard'
import {NoRows, PagedList} from '../../ui/lists/PagedList'
import {MarkedText} from '../../ui/MarkedText'
import {useConfirm} from '../../ui/overlays/drawers'
import {useOverlays} from '../../ui/overlays/overlays'
import {Avatar} from '../../ui/pictures/Avatar'
import {Pressable} from '../../ui/Press'
import {officeDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {TeamBadge} from '../Components/TeamBadge'
import {useReportNavigation} from '../navigation'
import {createSearch, useSearch, type ReportHit, type Search, type TeamHit} from './search'

type Hit = TeamHit | ReportHit

/** Finds teams and reports by a word. */
export function ReportSearchPage() {
  const [search] = useState(createSearch)
  const {text, history, all} = useSearch(search)
  const confirm = useConfirm()
  const {toast} = useOverlays()
  const leave = useBack()
  useLogin(search.begin)
  useAppEvent('EventAddTeamType', search.begin)

  function cancel(): void {
    if (all) search.show(undefined)
    else if (text) search.search('')
    else leave()
  }
  async function clear(): Promise<void> {
    if (!(await confirm('确定清空全部历史搜索?'))) return
    const outcome = await search.clearHistory()
    if (outcome.message) toast(outcome.message)
  }

  return (
    <AboveKeyboard style={styles.screen}>
      <TitleBar title="搜索" background={ground} back={leave} />
      <View style={styles.line}>
        <SearchBox
          autoFocus
          style={styles.box}
          text={text}
          change={search.search}
          placeholder="搜索"
          maxLength={40}
          onSubmitEditing={({nativeEvent}) => search.search(nativeEvent.text)}
        />
        <WordButton text="取消" onPress={cancel} />
      </View>
      {text === '' ? (
        history?.length ? (
          <SearchHistory words={history} search={search.search} clear={clear} />
        ) : (
          history && <Text style={styles.hint}>快来搜搜吧~</Text>
        )
      ) : all ? (
        <AllHits search={search} kind={all} />
      ) : (
        <Overview search={search} />
      )}
    </AboveKeyboard>
  )
}

const shownAtFirst = 3

/** The first of each kind. */
function Overview({search}: {search: Search}) {
  const {text, teams, reports} = useSearch(search)
  if (teams.length === 0 && reports.length === 0) {
    const nothing = <Text style={styles.hint}>没有搜索内容~</Text>
    return <NoRows small pager={search.pager} empty={nothing} />
  }
  const section = (title: string, kind: Hit['kind'], hits: Hit[]) =>
    hits.length > 0 && (
      <View style={styles.section}>
        <Text style={styles.heading}>{title}</Text>
        {hits.slice(0, shownAtFirst).map(hit => (
          <HitRow key={hit.id} hit={hit} word={text.trim()} named />
        ))}
        {hits.length > shownAtFirst && (
          <Pressable touch="row" accessibilityLabel={`查看更多${title}`} style={styles.more} onPress={() => search.show(kind)}>
            <Text style={styles.moreText}>查看更多</Text>
            <Image source={icons.right} style={styles.arrow} />
          </Pressable>
        )}
      </View>
    )
  return (
    <ScrollView keyboardShouldPersistTaps="handled" keyboardDismissMode="on-drag">
      {section('团队', 'team', teams)}
      {section('工作汇报', 'report', reports)}
    </ScrollView>
  )
}

/** All that was found of one kind. */
function AllHits({search, kind}: {search: Search; kind: Hit['kind']}) {
  const {text, teams, reports, teamTotal, reportTotal} = useSearch(search)
  return (
    <PagedList<Hit>
      pager={search.pager}
      rows={kind === 'team' ? teams : reports}
      answers={text}
      keyOf={({id}) => String(id)}
      draw={hit => <HitRow hit={hit} word={text.trim()} />}
      ListHeaderComponent={
        <Text style={styles.total}>
          共搜索到 <Text style={styles.number}>{kind === 'team' ? teamTotal : reportTotal}</Text> 条结果
        </Text>
      }
      empty={<Text style={styles.hint}>没有搜索内容~</Text>}
      endText="没有更多数据了..."
      keyboardDismissMode="on-drag"
      contentContainerStyle={styles.all}
    />
  )
}

/** `named` also tells which report it is. */
function HitRow({hit, word, named = false}: {hit: Hit; word: string; named?: boolean}) {
  const navigation = useReportNavigation()
  if (hit.kind === 'team') {
    const {id, name, leader} = hit
    return (
      <Pressable accessibilityLabel={name} style={styles.row} onPress={() => navigation.navigate('TeamDetails', {teamId: id})}>
        <TeamBadge name={name} />
        <View style={styles.texts}>
          <MarkedText style={styles.name} text={name} word={word} />
          <MarkedText style={styles.second} text={leader} word={word} />
        </View>
      </Pressable>
    )
  }
  const {id, isMine, author, name, time, firstField} = hit
  const title = named ? `${author.name}的${name}` : author.name
  const open = () => navigation.navigate('ReportDetail', {title: isMine ? 'mine' : 'other', reportTypeId: id})
  return (
    <Pressable style={styles.row} onPress={open}>
      <Avatar name={author.name} photo={author.avatar} size={scaleSize(88)} />
      <View style={styles.texts}>
        <View style={styles.head}>
          <MarkedText style={styles.name} text={title} word={word} />
          <Text style={styles.time}>{time}</Text>
        </View>
        {firstField && (
          <MarkedText style={styles.second} text={`${firstField.title} : ${lineWith(firstField.value, word)}`} word={word} />
        )}
      </View>
    </Pressable>
  )
}

/** Of several lines the one in which the word stands, since only one is shown. */
const lineWith = (text: string, word: string): string => {
  const lines = text.split('\n')
  return lines.find(line => line.includes(word)) ?? lines[0]!
}

const {scaleSize} = officeDesign
const ground = colours.reports

const styles = StyleSheet.create({
  screen: {flex: 1, backgroundColor: ground},
  line: {flexDirection: 'row', alignItems: 'center', paddingVertical: scaleSize(16), paddingRight: scaleSize(32)},
  box: {flex: 1},
  hint: {marginTop: scaleSize(120), textAlign: 'center', fontSize: scaleSize(28), color: colours.content},
  section: {
    marginTop: scaleSize(16),
    marginHorizontal: scaleSize(24),
    paddingHorizontal: scaleSize(24),
    borderRadius: scaleSize(16),
    backgroundColor: colours.white,
  },
  heading: {paddingTop: scaleSize(24), fontSize: scaleSize(26), color: colours.content},
  row: {
    minHeight: scaleSize(136),
    flexDirection: 'row',
    alignItems: 'center',
    gap: scaleSize(24),
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: colours.line,
  },
  texts: {flex: 1, gap: scaleSize(8)},
  head: {flexDirection: 'row', alignItems: 'center', gap: scaleSize(16)},
  name: {flexShrink: 1, fontSize: scaleSize(30), fontWeight: 'bold', color: colours.title},
  second: {fontSize: scaleSize(26), color: colours.content},
  time: {marginLeft: 'auto', fontSize: scaleSize(22), color: colours.content},
  more: {height: scaleSize(88), flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: scaleSize(8)},
  moreText: {fontSize: scaleSize(26), color: colours.content},
  arrow: {width: scaleSize(28), height: scaleSize(28)},
  all: {paddingHorizontal: scaleSize(32)},
  total: {paddingVertical: scaleSize(20), fontSize: scaleSize(26), color: colours.content},
  number: {color: colours.main},
})
