import {Image, StyleSheet, View} from 'react-native'
import {colours} from '../../ui/colours'
import {icons} from '../../ui/icons'
import {Avatar} from '../../ui/pictures/Avatar'
import {Pressable} from '../../ui/Press'
import {officeDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import type {ApprovalTemplateEntry} from './catalogue'

type Props = {
  templates: readonly ApprovalTemplateEntry[]
  /** what a tap does to a template while they are arranged */
  badge?: 'add' | 'remove'
  /** begins to arrange them */
  edit?: () => void
  onPress: (template: ApprovalTemplateEntry) => void
}

/** Templates, four to a row. */
export const LaunchTemplateGrid = ({templates, badge, edit, onPress}: Props) => (
  <View style={styles.grid}>
    {templates.map(template => {
      const {templateId, templateName, picture} = template
      return (
        <Pressable
          key={templateId}
          accessibilityLabel={badge ? `${badge === 'add' ? '添加' : '移除'}${templateName}` : templateName}
          repeats={badge !== undefined}
          style={styles.cell}
          onPress={() => onPress(template)}>
          <View style={[styles.card, badge && styles.framed]}>
            <Avatar name={templateName} photo={picture} size={scaleSize(80)} />
            <Text style={styles.name} numberOfLines={2}>
              {templateName}
            </Text>
          </View>
          {badge === 'remove' && <Image source={icons.removeBadge} style={styles.badge} />}
          {badge === 'add' && (
            <View style={[styles.badge, styles.add]}>
              <Text style={styles.plus}>+</Text>
            </View>
          )}
        </Pressable>
      )
    })}
    {edit && (
      <Pressable accessibilityLabel="添加" style={styles.cell} onPress={edit}>
        <View style={styles.card}>
          <Image source={icons.addPerson} style={styles.picture} />
          <Text style={styles.name}>添加</Text>
        </View>
      </Pressable>
    )}
  </View>
)

const {scaleSize} = officeDesign

const styles = StyleSheet.create({
  grid: {flexDirection: 'row', flexWrap: 'wrap', marginTop: scaleSize(20), marginHorizontal: -scaleSize(12)},
  cell: {width: '25%', padding: scaleSize(8)},
  card: {
    flexGrow: 1,
    minHeight: scaleSize(168),
    alignItems: 'center',
    gap: scaleSize(12),
    paddingVertical: scaleSize(14),
    paddingHorizontal: scaleSize(6),
    borderWidth: 1,
    borderColor: 'transparent',
    borderRadius: scaleSize(12),
  },
  framed: {borderColor: colours.line},
  name: {textAlign: 'center', fontSize: scaleSize(24), lineHeight: scaleSize(32), color: colours.title},
  picture: {width: scaleSize(80), height: scaleSize(80)},
  badge: {position: 'absolute', top: 0, right: 0, width: scaleSize(36), height: scaleSize(36)},
  add: {alignItems: 'center', justifyContent: 'center', borderRadius: scaleSize(18), backgroundColor: colours.main},
  plus: {fontSize: scaleSize(28), lineHeight: scaleSize(34), fontWeight: 'bold', color: colours.white},
})
