import {useState} from 'react'
import {Image, ScrollView, StyleSheet, View} from 'react-native'
import {useBack, useLeave} from '../../hostpage/hooks'
import {useAnswer} from '../../http/useAnswer'
import {FootButton} from '../../office/FootButton'
import {TitleBar} from '../../office/TitleBar'
import {Blank} from '../../ui/Blank'
import {colours} from '../../ui/colours'
import {icons} from '../../ui/icons'
import {useOverlays} from '../../ui/overlays/overlays'
import {Pressable} from '../../ui/Press'
import {officeDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {ReportApi} from '../api'
import {useTemplateAnswer, useTemplateSheet} from '../Components/templates'
import type {Template} from '../records'
import {ReportSessionStore} from '../session'
import {useTell} from './events'
import {RuleCard} from './RuleCard'
import type {Rule} from './rules'

/** The company's ready-made rules, of which one is taken over for a template. */
export function RulesBase() {
  const {toast} = useOverlays()
  const tell = useTell()
  const [back, leave] = [useBack(), useLeave()]
  const pickTemplate = useTemplateSheet('ruler')
  const {data: templates, blank: noTemplates} = useTemplateAnswer('ruler')
  const [picked, setPicked] = useState<Template>()
  const [ticked, setTicked] = useState<Rule>()
  const template = picked ?? templates?.[0]

  const {data, blank} = useAnswer(
    ['rule base', template?.templateId],
    async () => {
      const {userId} = ReportSessionStore.userInfo
      return template && ReportApi.queryAllList({userId, pageNum: 1, commitCycle: template.commitCycle})
    },
    {enabled: template !== undefined},
  )
  const rules = data ?? []

  async function changeTemplate() {
    const chosen = await pickTemplate()
    if (!chosen) return
    setPicked(chosen)
    setTicked(undefined)
  }
  function take() {
    if (!ticked || !template) return toast('请选择汇报规则!')
    const {templateId} = template
    tell('EventAddUpdateRuleType', {rule: {...ticked, templateId, templateName: ticked.ruleName ?? '', isRuleBase: true}})
    leave()
  }

  return (
    <View style={styles.screen}>
      <TitleBar title="汇报规则" back={back} />
      <Pressable touch="row" style={styles.template} onPress={changeTemplate}>
        <Text style={styles.name}>{template?.templateName ?? '日报'}</Text>
        <Image source={icons.down} style={styles.triangle} />
      </Pressable>
      <ScrollView contentContainerStyle={styles.list}>
        {rules.length === 0 && <Blank {...(template ? blank : noTemplates)} text="暂无汇报规则" />}
        {rules.map((rule, at) => (
          <RuleCard
            key={at}
            rule={rule}
            title={rule.ruleName ?? ''}
            typed={false}
            ticked={rule === ticked}
            onPress={() => setTicked(rule === ticked ? undefined : rule)}
          />
        ))}
      </ScrollView>
      <FootButton text="确定" onPress={take} />
    </View>
  )
}

const {scaleSize} = officeDesign

const styles = StyleSheet.create({
  screen: {flex: 1, backgroundColor: colours.reports},
  template: {
    height: scaleSize(88),
    flexDirection: 'row',
    alignItems: 'center',
    gap: scaleSize(8),
    paddingHorizontal: scaleSize(32),
    backgroundColor: colours.white,
  },
  name: {fontSize: scaleSize(30), fontWeight: 'bold', color: colours.title},
  triangle: {width: scaleSize(20), height: scaleSize(20)},
  list: {flexGrow: 1, gap: scaleSize(20), padding: scaleSize(24)},
})
