import {useState} from 'react'
import {Image, ScrollView, StyleSheet, View} from 'react-native'
import {useBack} from '../../hostpage/hooks'
import {FootButton} from '../../office/FootButton'
import {TitleBar} from '../../office/TitleBar'
import {Blank} from '../../ui/Blank'
import {colours} from '../../ui/colours'
import {icons} from '../../ui/icons'
import {useConfirm} from '../../ui/overlays/drawers'
import {useMenu} from '../../ui/overlays/menu'
import {useOverlays} from '../../ui/overlays/overlays'
import {Pressable} from '../../ui/Press'
import {officeDesign} from '../../ui/scale'
import {useReportNavigation, useReportParams} from '../navigation'
import {useTell, useTold} from './events'
import {RuleCard} from './RuleCard'
import {teamPageOf} from './teamPage'
import {withRule, type TeamRule} from './teams'

/** The rules of a team. They are handed back when the screen is left and something has changed. */
export function TeamReportRule() {
  const {teamId, role, areadyTaskList, teamPersonList} = useReportParams<'TeamReportRule'>()
  const navigation = useReportNavigation()
  const {toast} = useOverlays()
  const [menu, confirm] = [useMenu(), useConfirm()]
  const tell = useTell()
  const [rules, setRules] = useState(areadyTaskList)
  const mayChange = role !== 'member'
  useTold('EventAddUpdateRuleType', ({rule}) => setRules(now => withRule(now, rule)))
  const back = useBack(() => {
    if (rules !== areadyTaskList) tell('EventUpdateRuleType', {before: areadyTaskList, taskList: rules})
    return true
  })

  const edit = (rule?: TeamRule) => navigation.navigate('AddRule', {teamDetail: rule, teamPersonList, role})

  async function remove(rule: TeamRule) {
    if (!(await confirm('您确定要删除该汇报规则吗？'))) return
    const at = rules.indexOf(rule)
    // At once, so that whoever leaves before the answer doesn't hand it back.
    setRules(now => now.filter(other => other !== rule))
    if (teamId === undefined) return
    const outcome = await teamPageOf(teamId).removeRule(rule)
    if (outcome?.message) toast(outcome.message)
    if (!outcome?.done) setRules(now => [...now.slice(0, at), rule, ...now.slice(at)])
  }
  async function openMenu(rule: TeamRule) {
    const chosen = await menu('编辑', '删除')
    if (chosen === '编辑') edit(rule)
    if (chosen === '删除') await remove(rule)
  }
  async function add() {
    const chosen = await menu('新建规则', '从规则库选取')
    if (chosen === '新建规则') edit()
    if (chosen === '从规则库选取') navigation.navigate('RulesBase')
  }

  return (
    <View style={styles.screen}>
      <TitleBar title="汇报规则" back={back} />
      <ScrollView contentContainerStyle={styles.list}>
        {rules.length === 0 && <Blank text="暂无汇报规则" />}
        {rules.map((rule, at) => (
          <RuleCard key={at} rule={rule} title={rule.templateName} onPress={() => edit(rule)}>
            {mayChange && (
              <Pressable accessibilityLabel="更多" hitSlop={16} onPress={() => openMenu(rule)}>
                <Image source={icons.more} style={styles.more} />
              </Pressable>
            )}
          </RuleCard>
        ))}
      </ScrollView>
      {mayChange && <FootButton text="添加规则" onPress={add} />}
    </View>
  )
}

const {scaleSize} = officeDesign

const styles = StyleSheet.create({
  screen: {flex: 1, backgroundColor: colours.reports},
  list: {flexGrow: 1, gap: scaleSize(20), padding: scaleSize(24)},
  more: {width: scaleSize(44), height: scaleSize(44)},
})
