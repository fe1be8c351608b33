import {StyleSheet} from 'react-native'
import {FactsCard} from '../../chat/recruiting/FactsCard'
import {openOnHost} from '../../hostpage/openOnHost'
import {recordOf, wordOf} from '../../text/json'
import {colours} from '../../ui/colours'
import {phoneDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'

const fullTime = 0

/** The job that a recruiter and a candidate talk about. A tap opens its page, as long as there is one. */
export function HrmJobCard({content}: {content: Record<string, unknown>}) {
  const job = recordOf(content.imPositionResponseVo)
  const facts = [job.age, job.education, job.workExperience, job.grand].map(wordOf).filter(Boolean)
  const kind = `${wordOf(job.provinceName)} | ${job.positionType === fullTime ? '全职' : '兼职'}`

  function open(): void {
    if (!content.status) openOnHost('CustomerHrmModule', 'startJobDetailActivity', wordOf(job.positionId) || '0')
  }

  return (
    <FactsCard
      title={wordOf(job.positionName) || '岗位'}
      pay={wordOf(job.salaryStr) || '薪资'}
      facts={[kind, ...facts].join('｜')}
      onPress={open}>
      <Text style={styles.comment}>{wordOf(job.comment)}</Text>
    </FactsCard>
  )
}

const styles = StyleSheet.create({
  comment: {fontSize: phoneDesign.scaleSize(12), lineHeight: phoneDesign.scaleSize(18), color: colours.quiet},
})
