import {StyleSheet, View} from 'react-native'
import {Attachments} from '../../files/Attachments'
import {filesIn} from '../../files/records'
import {wordOf} from '../../text/json'
import {colours} from '../../ui/colours'
import {officeDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {BusinessFigures} from '../Components/BusinessFigures'
import {reportFiles} from '../files'
import type {Cycle} from '../records'
import {endsOf, type ReportField} from '../Writing/fields'

type Props = {
  field: ReportField
  cycle: Cycle | ''
  /** the report's time, as the server writes it */
  period: string
}

/** A field of a report that was sent, under its title. */
export function FieldView({field, cycle, period}: Props) {
  const {kind, title, settings} = field
  const text = wordOf(settings.fieldVal)
  if (kind === 'readOnly') {
    return (
      <View style={styles.field}>
        {text !== '' && (
          <Text style={styles.text} selectable>
            {text}
          </Text>
        )}
        <BusinessFigures title={title} businessId={settings.businessId ?? ''} cycle={cycle} period={period} />
      </View>
    )
  }
  return (
    <View style={styles.field}>
      <Text style={styles.title}>{title}</Text>
      {kind === 'upload' ? (
        <Attachments source={reportFiles} files={filesIn(settings.fieldVal)} title={title} plain />
      ) : (
        linesOf(field).map((line, at) => (
          <Text key={at} style={styles.text} selectable>
            {line}
          </Text>
        ))
      )}
    </View>
  )
}

function linesOf({kind, settings}: ReportField): string[] {
  const text = wordOf(settings.fieldVal)
  if (kind === 'checkbox') return [text ? `已选择: ${text}` : '未选择相关选项']
  if (kind === 'datesection') {
    return endsOf(settings).map(end => `${end.titleVal} : ${end.fieldVal || ` 未选择${end.titleVal}`}`)
  }
  return text ? [text] : []
}

const {scaleSize} = officeDesign

const styles = StyleSheet.create({
  field: {gap: scaleSize(16)},
  title: {fontSize: scaleSize(26), color: colours.content},
  text: {fontSize: scaleSize(30), lineHeight: scaleSize(44), color: colours.title},
})
