import type {ReactNode} from 'react'
import {Image, StyleSheet, View} from 'react-native'
import {colours} from '../../ui/colours'
import {icons} from '../../ui/icons'
import {Pressable} from '../../ui/Press'
import {officeDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {ReportImages} from '../Assets/images'
import {summaryOf, type Rule} from './rules'

type Props = {
  rule: Rule
  title: string
  /** the rule can be ticked */
  ticked?: boolean
  /** whether its type stands there too */
  typed?: boolean
  onPress: () => void
  /** a button at the right of the title */
  children?: ReactNode
}

/** A rule, told in a few lines. */
export function RuleCard({rule, title, ticked, typed = true, onPress, children}: Props) {
  const lines = [...(typed ? [{icon: 1 as const, label: '规则类型', value: '自定义类型'}] : []), ...summaryOf(rule)]
  return (
    <View>
      <Pressable
        accessibilityRole={ticked === undefined ? 'button' : 'checkbox'}
        accessibilityState={ticked === undefined ? undefined : {checked: ticked}}
        touch="row"
        style={styles.card}
        onPress={onPress}>
        <View style={[styles.head, children ? styles.besideTool : undefined]}>
          <Text style={styles.title} numberOfLines={1}>
            {title}
          </Text>
          {ticked !== undefined && <Image source={ticked ? icons.tickOn : icons.tickOff} style={styles.tick} />}
        </View>
        {lines.map(({icon, label, value}) => (
          <View key={label} style={styles.line}>
            <Image source={ReportImages.Common[`taskIcon${icon}` as const]} style={styles.icon} />
            <Text style={styles.label}>{label}</Text>
            <Text style={styles.value}>{value}</Text>
          </View>
        ))}
      </Pressable>
      <View style={styles.tool}>{children}</View>
    </View>
  )
}

const {scaleSize} = officeDesign

const styles = StyleSheet.create({
  card: {gap: scaleSize(20), padding: scaleSize(28), borderRadius: scaleSize(24), backgroundColor: colours.white},
  head: {minHeight: scaleSize(44), flexDirection: 'row', alignItems: 'center', gap: scaleSize(16)},
  title: {flex: 1, fontSize: scaleSize(32), fontWeight: 'bold', color: colours.title},
  tool: {position: 'absolute', top: scaleSize(28), right: scaleSize(28)},
  besideTool: {paddingRight: scaleSize(60)},
  tick: {width: scaleSize(40), height: scaleSize(40)},
  line: {flexDirection: 'row', alignItems: 'flex-start', gap: scaleSize(12)},
  icon: {width: scaleSize(32), height: scaleSize(32), marginTop: scaleSize(2)},
  label: {fontSize: scaleSize(26), lineHeight: scaleSize(36), color: colours.content},
  value: {flex: 1, textAlign: 'right', fontSize: scaleSize(26), lineHeight: scaleSize(36), color: colours.title},
})
