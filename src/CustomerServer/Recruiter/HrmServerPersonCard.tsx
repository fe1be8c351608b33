import {StyleSheet} from 'react-native'
import {FactsCard} from '../../chat/recruiting/FactsCard'
import {useRoom} from '../../chat/room'
import {openOnHost} from '../../hostpage/openOnHost'
import {recordOf, wordOf} from '../../text/json'
import {colours} from '../../ui/colours'
import {phoneDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'

type Props = {
  content: Record<string, unknown>
  /** stands over the job */
  about?: string
}

/** The candidate, and the job he talks about. A tap opens his résumé. */
export function HrmServerPersonCard({content, about = '您发起以下职位的沟通：'}: Props) {
  const {chat} = useRoom()
  const person = recordOf(content.imPersonResponseVo)
  const seekerId = wordOf(person.seekerId)
  const positionId = wordOf(person.positionId)
  const pay = wordOf(recordOf(content.imPositionResponseVo).salaryStr)

  function open(): void {
    if (!seekerId) chat.profile.toast('简历id为空,不能跳转')
    else if (!positionId) chat.profile.toast('职位id为空,不能跳转')
    else openOnHost('CustomerHrmModule', 'CustomerHrmJumpToResumeDetails', seekerId, person.positionId)
  }

  const facts = [person.grand, person.age, person.workExperience, person.education].map(wordOf).filter(Boolean).join(' | ')
  return (
    <FactsCard title={wordOf(person.seekerName)} pay={wordOf(person.salaryStr)} facts={facts} onPress={open}>
      <Text style={styles.about}>{about}</Text>
      <Text style={styles.job}>{[wordOf(person.positionName) || '---', pay].filter(Boolean).join(' | ')}</Text>
    </FactsCard>
  )
}

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  about: {fontSize: scaleSize(13), color: colours.quiet},
  job: {fontSize: scaleSize(14), color: colours.chatTitle},
})
