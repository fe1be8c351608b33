import {Image, ScrollView, StyleSheet, View} from 'react-native'
import {useAnswer} from '../../http/useAnswer'
import {Blank} from '../../ui/Blank'
import {colours} from '../../ui/colours'
import {useDrawer} from '../../ui/overlays/drawers'
import {sheet} from '../../ui/overlays/sheet'
import {Pressable} from '../../ui/Press'
import {officeDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {ReportApi} from '../api'
import type {Template} from '../records'
import {ReportSessionStore} from '../session'

/** Those who write reports and those who make rules for them know templates by different ids. */
type WhoAsks = 'writer' | 'ruler'

/** The templates that the user may write on, or make rules for. */
export function useTemplateAnswer(whoAsks: WhoAsks, enabled = true) {
  const ask = () => {
    const {userId, openId, companyId, companyOpenId} = ReportSessionStore.userInfo
    const known = whoAsks === 'writer' ? {companyId} : {openId}
    return ReportApi.queryAllTemplate({userId, ...known, companyOpenId, isUsing: 1})
  }
  return useAnswer(['report templates', whoAsks], ask, {enabled})
}

/** `await pickTemplate()`: the one that was tapped. */
export function useTemplateSheet(whoAsks: WhoAsks = 'writer'): () => Promise<Template | undefined> {
  return useDrawer<Template>(answer => <ReportTemplateModal whoAsks={whoAsks} answer={answer} />)
}

function ReportTemplateModal({whoAsks, answer}: {whoAsks: WhoAsks; answer: (template: Template) => void}) {
  const {data, blank} = useTemplateAnswer(whoAsks)
  const templates = data ?? []
  return (
    <View style={styles.sheet}>
      {templates.length === 0 ? (
        <Blank {...blank} small text="暂无可用的汇报模板" />
      ) : (
        <ScrollView>
          {templates.map(template => (
            <Pressable touch="row" key={template.templateId} style={styles.row} onPress={() => answer(template)}>
              <Image source={{uri: template.templateImage}} style={styles.icon} />
              <Text style={styles.name} numberOfLines={1}>
                {template.templateName}
              </Text>
            </Pressable>
          ))}
        </ScrollView>
      )}
    </View>
  )
}

const {scaleSize} = officeDesign

const styles = StyleSheet.create({
  sheet: {...sheet, height: scaleSize(600), paddingTop: scaleSize(16)},
  row: {
    height: scaleSize(108),
    flexDirection: 'row',
    alignItems: 'center',
    gap: scaleSize(24),
    marginHorizontal: scaleSize(40),
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: colours.line,
  },
  icon: {width: scaleSize(52), height: scaleSize(52)},
  name: {flex: 1, fontSize: scaleSize(30), fontWeight: 'bold', color: colours.title},
})
