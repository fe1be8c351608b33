import {useState} from 'react'
import {ScrollView, StyleSheet, View} from 'react-native'
import {useAppEvent} from '../../hostpage/appEvents'
import {useStripColours} from '../../hostpage/strips'
import {askAgain, useAnswer} from '../../http/useAnswer'
import {FootButton} from '../../office/FootButton'
import {TitleBar} from '../../office/TitleBar'
import {Blank} from '../../ui/Blank'
import {colours} from '../../ui/colours'
import {useDrawer} from '../../ui/overlays/drawers'
import {officeDesign} from '../../ui/scale'
import {ReportApi} from '../api'
import {ReportSessionStore} from '../session'
import {RuleCard} from './RuleCard'
import type {Rule} from './rules'

const ownRules = ['own rules']

/** The rules of the user's own teams. */
export function useOwnRules() {
  useAppEvent('EventAddTeamType', () => askAgain(ownRules))
  return useAnswer(ownRules, () => ReportApi.queryAllTaskByUser({userId: ReportSessionStore.userInfo.userId}))
}

/** Rules from the company's base may have the same ids as others. */
const keyOf = ({id, ruleId, templateId}: Rule): string => [id, ruleId, templateId].join()

/** `await pickRules()`: which of the user's rules a team is to take over. */
export function useQuickRules() {
  return useDrawer<readonly Rule[]>(answer => <ReportQuickReferModal answer={answer} />, {side: 'right', fills: true})
}

function ReportQuickReferModal({answer}: {answer: (ticked?: readonly Rule[]) => void}) {
  useStripColours(colours.reports, colours.white)
  const {data, blank} = useOwnRules()
  const rules = data ?? []
  // The list may come anew while somebody ticks.
  const [ticked, setTicked] = useState<readonly string[]>([])
  const toggle = (key: string) => setTicked(ticked.includes(key) ? ticked.filter(other => other !== key) : [...ticked, key])
  return (
    <View style={styles.page}>
      <TitleBar title="快捷引用" back={() => answer()} />
      <ScrollView contentContainerStyle={styles.list}>
        {rules.length === 0 && <Blank {...blank} text="暂无汇报规则" />}
        {rules.map((rule, at) => (
          <RuleCard
            key={at}
            rule={rule}
            title={rule.templateName}
            ticked={ticked.includes(keyOf(rule))}
            onPress={() => toggle(keyOf(rule))}
          />
        ))}
      </ScrollView>
      <FootButton text="确定" onPress={() => answer(rules.filter(rule => ticked.includes(keyOf(rule))))} />
    </View>
  )
}

const {scaleSize, screenW} = officeDesign

const styles = StyleSheet.create({
  page: {flex: 1, width: screenW, backgroundColor: colours.reports},
  list: {gap: scaleSize(20), padding: scaleSize(24)},
})
