import {useState} from 'react'
import {Image, StyleSheet, View} from 'react-native'
import {Failure} from '../../http/envelope'
import {useAnswer} from '../../http/useAnswer'
import {AskAgain} from '../../ui/Blank'
import {Busy} from '../../ui/Busy'
import {colours} from '../../ui/colours'
import {icons} from '../../ui/icons'
import {useOverlays} from '../../ui/overlays/overlays'
import {Pressable} from '../../ui/Press'
import {officeDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {ReportApi} from '../api'
import {spanOf} from '../periods'
import type {Cycle, Id} from '../records'
import {ReportSessionStore} from '../session'
import {useOpenWebPage} from '../WebPages/useOpenWebPage'
import {businessIn, businessPage, businessQuery, type Figure} from './business'

type Props = {
  title: string
  businessId: Id
  cycle: Cycle | ''
  /** the report's time, as pages or servers write it */
  period: string
}

/** Only tells something, and changes nothing. */
const toldOnly = 10500

/**
 * The user's business in the time of a report. The figures are those of the time with which it was first drawn; the
 * pages about them follow a change. So give it a key of its report and field.
 */
export function BusinessFigures({title, businessId, cycle, period}: Props) {
  const overlays = useOverlays()
  const openPage = useOpenWebPage()
  const [withTeam, setWithTeam] = useState(true)
  const [first] = useState(period)
  const {
    data: business,
    error,
    refetch,
  } = useAnswer(['business', businessId, cycle, first], async () => {
    const reply = await ReportApi.getReadOnlyList(businessQuery(businessId, ReportSessionStore.userInfo, spanOf(cycle, first)))
    if (reply.code === toldOnly && reply.message) overlays.toast(reply.message)
    if (reply.lost) throw new Failure(reply)
    return reply.code === toldOnly ? undefined : {data: businessIn(reply)}
  })

  const open = (list: 'actions' | 'additions') =>
    openPage(async () => {
      // The page's address comes with the figures, and the user may be quicker.
      const known = business ?? (await refetch({cancelRefetch: false})).data
      // A refusal brings no page.
      if (!known || known.refusal !== undefined) return undefined
      const {companyId, userName} = ReportSessionStore.userInfo
      const reply = await ReportApi.getCrmToken({companyId})
      if (!reply.done && reply.message) overlays.toast(reply.message)
      if (!reply.done || !reply.data) return undefined
      return businessPage(list, known, {token: reply.data, span: spanOf(cycle, period), cycle, withTeam, userName})
    })

  const figures = withTeam ? business?.withTeam : (business?.alone ?? business?.withTeam)
  const refused = business?.refusal !== undefined
  return (
    <View style={styles.block}>
      <View style={styles.line}>
        <Text style={styles.title}>{title}</Text>
        {!refused && (
          <Pressable
            accessibilityRole="checkbox"
            accessibilityState={{checked: withTeam}}
            hitSlop={12}
            style={styles.link}
            onPress={() => setWithTeam(!withTeam)}>
            <Image source={withTeam ? icons.tickOn : icons.tickOff} style={styles.icon} />
            <Text style={styles.linkText}>含下属</Text>
          </Pressable>
        )}
      </View>
      {refused ? (
        <Text style={styles.refusal}>{business.refusal}</Text>
      ) : error ? (
        <AskAgain failed={error} onPress={() => void refetch()} />
      ) : (
        <>
          <Figures title="行为" figures={figures?.actions} waits={business === undefined} open={() => open('actions')} />
          <Figures title="新增" figures={figures?.additions} waits={business === undefined} open={() => open('additions')} />
        </>
      )}
    </View>
  )
}

type FiguresProps = {title: string; figures?: Figure[]; waits: boolean; open: () => void}

function Figures({title, figures = [], waits, open}: FiguresProps) {
  return (
    <View style={styles.figures}>
      <View style={styles.line}>
        <Text style={styles.heading}>{title}</Text>
        <Pressable accessibilityLabel={`查看${title}`} hitSlop={12} style={styles.link} onPress={open}>
          <Text style={styles.linkText}>详情</Text>
          <Image source={icons.right} style={styles.icon} />
        </Pressable>
      </View>
      <View style={styles.grid}>
        {waits && <Busy small late />}
        {figures.map(({name, count}, at) => (
          <View key={at} style={styles.figure}>
            <Text style={styles.count}>{count}</Text>
            <Text style={styles.name} numberOfLines={1}>
              {name}
            </Text>
          </View>
        ))}
      </View>
    </View>
  )
}

const {scaleSize} = officeDesign

const styles = StyleSheet.create({
  block: {gap: scaleSize(24)},
  line: {flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between'},
  title: {flex: 1, fontSize: scaleSize(30), fontWeight: 'bold', color: colours.title},
  link: {flexDirection: 'row', alignItems: 'center', gap: scaleSize(8)},
  linkText: {fontSize: scaleSize(26), color: colours.content},
  icon: {width: scaleSize(32), height: scaleSize(32)},
  refusal: {fontSize: scaleSize(28), lineHeight: scaleSize(42), color: colours.content},
  figures: {gap: scaleSize(20), padding: scaleSize(24), borderRadius: scaleSize(16), backgroundColor: colours.screen},
  heading: {fontSize: scaleSize(28), color: colours.title},
  grid: {minHeight: scaleSize(84), flexDirection: 'row', flexWrap: 'wrap', rowGap: scaleSize(20)},
  figure: {width: '25%', alignItems: 'center', gap: scaleSize(4)},
  count: {fontSize: scaleSize(34), fontWeight: 'bold', color: colours.main},
  name: {maxWidth: '96%', fontSize: scaleSize(24), color: colours.content},
})
