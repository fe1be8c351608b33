import {useState} from 'react'
import {Image, StyleSheet, View} from 'react-native'
import {granted} from '../../http/envelope'
import {useAnswer} from '../../http/useAnswer'
import {AskAgain, Blank} from '../../ui/Blank'
import {colours} from '../../ui/colours'
import {Pressable} from '../../ui/Press'
import {officeDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {ApprovalApi} from '../api'
import {ApprovalImages} from '../Assets/images'
import type {ApprovalTypeRankRow} from '../records'

/** The keys of all that the statistics show begin with it. */
export const figures = ['approval figures']

type Props = {
  /** what is ranked; with another question the old answer is dropped */
  question: {dateType: number; processType: number}
  onChange: (processType: number) => void
  /** the page says already that it waits */
  quiet: boolean
}

const kinds = [
  {name: '我审批的', processType: 2},
  {name: '我发起的', processType: 1},
]
const shownRows = 10
const {Common} = ApprovalImages
const medals = [Common.rank1, Common.rank2, Common.rank3]

/** The first ten kinds of approvals, and all others as one. */
function rankRows(rows: ApprovalTypeRankRow[]): ApprovalTypeRankRow[] {
  const others = rows.slice(shownRows)
  if (others.length === 0) return rows
  const number = others.reduce((sum, row) => sum + row.number, 0)
  return [...rows.slice(0, shownRows), {processName: '其他表单', number}]
}

/** Which kinds of approvals there were most of. */
export function Ranking({question, onChange, quiet}: Props) {
  const {dateType, processType} = question
  const {data, refetch, isPending, isFetching, error} = useAnswer([...figures, 'ranking', question], async () => {
    const reply = await granted(ApprovalApi.rankingList({dateType, processType}))
    return {data: {rows: reply.data ?? [], total: reply.count ?? 0}}
  })
  const rows = rankRows(data?.rows ?? [])
  // The page would jump to its top as soon as the rows are gone.
  const [height, setHeight] = useState(0)

  return (
    <View
      style={[styles.card, isPending && {minHeight: height}]}
      onLayout={({nativeEvent}) => setHeight(nativeEvent.layout.height)}>
      <View style={styles.heading}>
        <Image source={Common.approval_type_account} style={styles.icon} />
        <Text style={styles.title}>审批类型统计</Text>
        <View style={styles.kinds}>
          {kinds.map(kind => {
            const selected = kind.processType === processType
            return (
              <Pressable
                key={kind.name}
                accessibilityRole="tab"
                accessibilityState={{selected}}
                hitSlop={{top: 10, bottom: 10}}
                style={[styles.kind, selected && styles.chosen]}
                onPress={() => (selected ? void refetch() : onChange(kind.processType))}>
                <Text style={[styles.kindText, selected && styles.chosenText]}>{kind.name}</Text>
              </Pressable>
            )
          })}
        </View>
      </View>
      {rows.map((row, place) => (
        <Row key={place} row={row} place={place} total={data?.total ?? 0} />
      ))}
      {error && !isFetching && <AskAgain failed={error} onPress={() => void refetch()} />}
      {!quiet && (isPending || (error && isFetching)) && <Blank small waits />}
      {data && rows.length === 0 && <Blank small />}
    </View>
  )
}

function Row({row: {processName, number}, place, total}: {row: ApprovalTypeRankRow; place: number; total: number}) {
  const medal = medals[place]
  const marker = place === shownRows ? '其他' : String(place + 1).padStart(2, '0')
  const part = total > 0 ? Math.min(1, number / total) : 0
  return (
    <View style={styles.row}>
      <View style={styles.marker}>
        {medal === undefined ? <Text style={styles.rank}>{marker}</Text> : <Image source={medal} style={styles.medal} />}
      </View>
      <View style={styles.fill}>
        <View style={styles.line}>
          <Text style={styles.name} numberOfLines={1}>
            {processName}
          </Text>
          <Text style={styles.number}>{number}</Text>
        </View>
        <View style={styles.track}>
          <View style={[styles.bar, {width: `${part * 100}%`}]} />
        </View>
      </View>
    </View>
  )
}

const {scaleSize} = officeDesign

const styles = StyleSheet.create({
  card: {padding: scaleSize(28), borderRadius: scaleSize(20), backgroundColor: colours.white},
  heading: {flexDirection: 'row', alignItems: 'center'},
  icon: {width: scaleSize(40), height: scaleSize(40), marginRight: scaleSize(10)},
  title: {flex: 1, fontSize: scaleSize(30), fontWeight: 'bold', color: colours.title},
  kinds: {flexDirection: 'row', padding: scaleSize(4), borderRadius: scaleSize(10), backgroundColor: colours.line},
  kind: {paddingHorizontal: scaleSize(16), borderRadius: scaleSize(8)},
  chosen: {backgroundColor: colours.white},
  kindText: {fontSize: scaleSize(24), lineHeight: scaleSize(48), color: colours.content},
  chosenText: {color: colours.title},
  row: {height: scaleSize(128), flexDirection: 'row', alignItems: 'center'},
  marker: {width: scaleSize(70), alignItems: 'flex-start'},
  medal: {width: scaleSize(48), height: scaleSize(48)},
  rank: {fontSize: scaleSize(28), color: colours.content},
  fill: {flex: 1},
  line: {flexDirection: 'row', justifyContent: 'space-between'},
  name: {maxWidth: scaleSize(500), fontSize: scaleSize(28), color: colours.title},
  number: {fontSize: scaleSize(28), color: colours.title},
  track: {height: 5, marginTop: scaleSize(14), borderRadius: 3, overflow: 'hidden', backgroundColor: colours.hint},
  bar: {height: 5, borderRadius: 3, backgroundColor: colours.main},
})
