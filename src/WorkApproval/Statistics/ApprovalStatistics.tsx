import {useRef, useState} from 'react'
import {Image, ScrollView, StyleSheet, View, type ImageSourcePropType} from 'react-native'
import {useBack, useLogin} from '../../hostpage/hooks'
import {useStatusBarGap} from '../../hostpage/strips'
import {askAgain, useAnswer} from '../../http/useAnswer'
import {AskAgain, Blank} from '../../ui/Blank'
import {colours} from '../../ui/colours'
import {useWaitingSign} from '../../ui/overlays/waiting'
import {Backdrop} from '../../ui/pictures/Backdrop'
import {Pressable} from '../../ui/Press'
import {Ring} from '../../ui/Ring'
import {officeDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {ApprovalApi} from '../api'
import {ApprovalImages} from '../Assets/images'
import type {ApprovalCountSummary} from '../records'
import {figures, Ranking} from './Ranking'

const {Common} = ApprovalImages

const ranges = [
  {navText: '当天', type: 1},
  {navText: '近7天', type: 2},
  {navText: '近30天', type: 3},
  {navText: '近90天', type: 4},
]

const HANDLED = 2

/** stands for a figure that hasn't come */
const unknown = '--'

/** The user's approvals in figures, over a range of days. */
export function ApprovalStatistics() {
  const back = useBack()
  const gap = useStatusBarGap()
  const [dateType, setDateType] = useState(3)
  const [processType, setProcessType] = useState(HANDLED)
  const isOpen = useRef(false)
  const login = useLogin(() => {
    // What was chosen while the first login was on its way holds for it.
    if (isOpen.current) changeRange(3)
    isOpen.current = true
  })

  const {
    data: counts,
    isFetching,
    error,
  } = useAnswer([...figures, 'counts', dateType], () => ApprovalApi.queryApprovalCountByMe({dateType}))
  useWaitingSign(isFetching)

  const again = () => askAgain(figures)

  function changeRange(type: number): void {
    setDateType(type)
    setProcessType(HANDLED)
  }

  return (
    <View style={styles.screen}>
      <View style={{paddingTop: gap}}>
        <Backdrop source={Common.staticBackgroundTop} />
        <View style={styles.bar}>
          <Pressable repeats accessibilityLabel="返回" style={styles.back} onPress={back}>
            <Image source={Common.back_black} style={styles.backIcon} />
          </Pressable>
          <View style={styles.ranges} accessibilityRole="tablist">
            {ranges.map(({navText, type}) => (
              <Pressable
                key={type}
                accessibilityRole="tab"
                accessibilityState={{selected: type === dateType}}
                hitSlop={8}
                style={styles.range}
                onPress={() => {
                  changeRange(type)
                  if (type === dateType) again()
                }}>
                <Text style={[styles.rangeText, type === dateType && styles.chosenText]}>{navText}</Text>
                <View style={[styles.mark, type === dateType && styles.chosenMark]} />
              </Pressable>
            ))}
          </View>
        </View>
      </View>
      {login === 'failed' ? (
        <Blank />
      ) : (
        <ScrollView contentContainerStyle={styles.body} showsVerticalScrollIndicator={false}>
          {error && !isFetching && <AskAgain failed={error} onPress={again} />}
          <Overview counts={counts} />
          <View style={styles.rates}>
            <Rate
              icon={Common.approval_rate}
              title="发起审批通过率"
              rate={counts?.launchPassingRate}
              colour={colours.main}
              track={colours.hint}
              caption="平均审批时间"
              hours={counts?.launchPassAverageTime}
            />
            <Rate
              icon={Common.approval_time}
              title="平均审批通过率"
              rate={counts?.processedPassingRate}
              colour={colours.ring}
              track={colours.ringGround}
              caption="审批通过时间"
              hours={counts?.processedPassAverageTime}
            />
          </View>
          <Ranking question={{dateType, processType}} onChange={setProcessType} quiet={isFetching} />
        </ScrollView>
      )}
    </View>
  )
}

type Counts = ApprovalCountSummary | null | undefined

function Overview({counts}: {counts: Counts}) {
  const tiles: [icon: ImageSourcePropType, count: number | undefined, caption: string][] = [
    [Common.wfaqi, counts?.launchCount, '我发起'],
    [Common.daishenpi, counts?.untreatedCount, '待审批'],
    [Common.yishenpi, counts?.processedCount, '已审批'],
    [Common.chaosong, counts?.ccForMeCount, '抄送我'],
  ]
  return (
    <View style={styles.card}>
      <Backdrop source={Common.staticNavBackground} />
      <Heading icon={Common.shujuzonglan} title="数据总览">
        <Text style={styles.total}>审批总数：{counts?.allCount ?? unknown}</Text>
      </Heading>
      <View style={styles.tiles}>
        {tiles.map(([icon, count, caption]) => (
          <View key={caption} style={styles.tile}>
            <Image source={icon} style={styles.tileIcon} />
            <Text style={styles.count}>{count ?? unknown}</Text>
            <Text style={styles.caption}>{caption}</Text>
          </View>
        ))}
      </View>
    </View>
  )
}

type RateProps = {
  icon: ImageSourcePropType
  title: string
  rate: number | undefined
  colour: string
  track: string
  caption: string
  hours: number | undefined
}

function Rate({icon, title, rate, colour, track, caption, hours}: RateProps) {
  return (
    <View style={[styles.card, styles.rate]}>
      <Heading icon={icon} title={title} />
      <View style={styles.ring}>
        <Ring part={rate ?? 0} colour={colour} track={track}>
          <Text style={styles.percent}>{rate ?? unknown}%</Text>
        </Ring>
      </View>
      <Text style={styles.caption}>{caption}</Text>
      <Text style={styles.hours}>{hours ?? unknown}小时</Text>
    </View>
  )
}

function Heading({icon, title, children}: {icon: ImageSourcePropType; title: string; children?: React.ReactNode}) {
  return (
    <View style={styles.heading}>
      <Image source={icon} style={styles.headingIcon} />
      <Text style={styles.title}>{title}</Text>
      {children}
    </View>
  )
}

const {scaleSize} = officeDesign

const styles = StyleSheet.create({
  screen: {flex: 1, backgroundColor: colours.approvals},
  bar: {height: scaleSize(88), justifyContent: 'center', alignItems: 'center'},
  back: {
    position: 'absolute',
    left: 0,
    width: scaleSize(98),
    height: scaleSize(88),
    paddingLeft: scaleSize(24),
    justifyContent: 'center',
  },
  backIcon: {width: scaleSize(50), height: scaleSize(50)},
  ranges: {width: scaleSize(470), flexDirection: 'row', justifyContent: 'space-between', alignItems: 'flex-end'},
  range: {alignItems: 'center'},
  rangeText: {fontSize: scaleSize(30), lineHeight: scaleSize(52), color: colours.remark},
  chosenText: {fontSize: scaleSize(36), fontWeight: 'bold', color: colours.title},
  mark: {width: scaleSize(48), height: scaleSize(6), borderRadius: scaleSize(3)},
  chosenMark: {backgroundColor: colours.main},
  body: {padding: scaleSize(24), gap: scaleSize(24)},
  card: {padding: scaleSize(28), borderRadius: scaleSize(20), overflow: 'hidden', backgroundColor: colours.white},
  heading: {flexDirection: 'row', alignItems: 'center'},
  headingIcon: {width: scaleSize(40), height: scaleSize(40), marginRight: scaleSize(10)},
  title: {flex: 1, fontSize: scaleSize(30), fontWeight: 'bold', color: colours.title},
  total: {fontSize: scaleSize(26), color: colours.content},
  tiles: {flexDirection: 'row', marginTop: scaleSize(32)},
  tile: {flex: 1, alignItems: 'center'},
  tileIcon: {width: scaleSize(56), height: scaleSize(56)},
  count: {marginTop: scaleSize(12), fontSize: scaleSize(40), fontWeight: 'bold', color: colours.title},
  caption: {fontSize: scaleSize(24), color: colours.content, textAlign: 'center'},
  rates: {flexDirection: 'row', justifyContent: 'space-between'},
  rate: {width: scaleSize(339), height: scaleSize(460)},
  ring: {height: scaleSize(216), marginVertical: scaleSize(26), alignItems: 'center', justifyContent: 'center'},
  percent: {fontSize: scaleSize(34), fontWeight: 'bold', color: colours.title},
  hours: {marginTop: scaleSize(8), fontSize: scaleSize(30), fontWeight: 'bold', color: colours.pending, textAlign: 'center'},
})
