import {useState} from 'react'
import {ScrollView, StyleSheet, View} from 'react-native'
import {useStripColours} from '../../hostpage/strips'
import {FootButton} from '../../office/FootButton'
import {TitleBar} from '../../office/TitleBar'
import {colours} from '../../ui/colours'
import {icons} from '../../ui/icons'
import {useDrawer} from '../../ui/overlays/drawers'
import {officeDesign} from '../../ui/scale'
import {RuleCard} from './RuleCard'
import type {Rule} from './rules'

/** `await pickRules(rules)`: which of the user's rules a team is to take over. */
export function useQuickRules() {
  return useDrawer<readonly Rule[], [readonly Rule[]]>(
    (answer, rules) => <ReportQuickReferModal rules={rules} answer={answer} />,
    {side: 'right', fills: true},
  )
}

function ReportQuickReferModal({rules, answer}: {rules: readonly Rule[]; answer: (ticked?: readonly Rule[]) => void}) {
  useStripColours(colours.reports, colours.white)
  const [ticked, setTicked] = useState<readonly Rule[]>([])
  const toggle = (rule: Rule) => setTicked(ticked.includes(rule) ? ticked.filter(other => other !== rule) : [...ticked, rule])
  return (
    <View style={styles.page}>
      <TitleBar title="快捷引用" icon={icons.back} onPress={() => answer()} />
      <ScrollView contentContainerStyle={styles.list}>
        {rules.map((rule, at) => (
          <RuleCard key={at} rule={rule} title={rule.templateName} ticked={ticked.includes(rule)} onPress={() => toggle(rule)} />
        ))}
      </ScrollView>
      <FootButton text="确定" onPress={() => answer(rules.filter(rule => ticked.includes(rule)))} />
    </View>
  )
}

const {scaleSize, screenW} = officeDesign

const styles = StyleSheet.create({
  page: {flex: 1, width: screenW, backgroundColor: colours.reports},
  list: {gap: scaleSize(20), padding: scaleSize(24)},
})
