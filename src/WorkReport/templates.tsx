import {Image, Pressable, ScrollView, StyleSheet, View} from 'react-native'
import {granted} from '../http/envelope'
import {useAnswer} from '../http/useAnswer'
import {colours} from '../ui/colours'
import {useDrawer} from '../ui/drawers'
import {officeDesign} from '../ui/scale'
import {Text} from '../ui/Text'
import {ReportApi} from './api'
import type {Template} from './records'
import {ReportSessionStore} from './session'

/** The templates that the user may write on. Those who make rules are known there by another id. */
export function useTemplates(whoAsks: 'writer' | 'ruler' = 'writer'): readonly Template[] {
  const {data} = useAnswer(['report templates', whoAsks], () => {
    const {userId, openId, companyId, companyOpenId} = ReportSessionStore.userInfo
    const known = whoAsks === 'writer' ? {companyId} : {openId}
    return granted(ReportApi.queryAllTemplate({userId, ...known, companyOpenId, isUsing: 1}))
  })
  return data?.templateList ?? []
}

/** `await pickTemplate(templates)`: the one that was tapped. */
export function useTemplateSheet(): (templates: readonly Template[]) => Promise<Template | undefined> {
  return useDrawer<Template, [readonly Template[]]>((answer, templates) => (
    <View style={styles.sheet}>
      <ScrollView>
        {templates.map(template => (
          <Pressable
            key={template.templateId}
            accessibilityRole="button"
            style={({pressed}) => [styles.row, pressed && styles.pressed]}
            onPress={() => answer(template)}>
            <Image source={{uri: template.templateImage}} style={styles.icon} />
            <Text style={styles.name} numberOfLines={1}>{template.templateName}</Text>
          </Pressable>
        ))}
      </ScrollView>
    </View>
  ))
}

const {scaleSize} = officeDesign

const styles = StyleSheet.create({
  sheet: {
    height: scaleSize(600),
    paddingTop: scaleSize(16),
    borderTopLeftRadius: scaleSize(32),
    borderTopRightRadius: scaleSize(32),
    backgroundColor: '#FFFFFF',
  },
  row: {
    height: scaleSize(108),
    flexDirection: 'row',
    alignItems: 'center',
    gap: scaleSize(24),
    marginHorizontal: scaleSize(40),
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: colours.line,
  },
  pressed: {opacity: 0.6},
  icon: {width: scaleSize(52), height: scaleSize(52)},
  name: {flex: 1, fontSize: scaleSize(30), fontWeight: 'bold', color: colours.title},
})
