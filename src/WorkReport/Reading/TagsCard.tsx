import {Image, StyleSheet, View} from 'react-native'
import {askAgain, useAnswer} from '../../http/useAnswer'
import {DetailCard} from '../../office/DetailCard'
import {Pressable} from '../../ui/Press'
import {officeDesign} from '../../ui/scale'
import {ReportApi} from '../api'
import {ReportImages} from '../Assets/images'
import type {Id} from '../records'
import {ReportSessionStore} from '../session'
import {TagChip, useTagSheet} from './ReportTagModal'

/** The user's own tags on the report. */
export function TagsCard({id}: {id: Id}) {
  const openTags = useTagSheet()
  const key = ['tags on', id]
  const {data, error, refetch} = useAnswer(key, () =>
    ReportApi.queryTagrCheckedList({userId: ReportSessionStore.userInfo.userId, reportId: Number(id)}),
  )
  const change = async () => {
    await openTags(id)
    askAgain(key)
  }
  const tool = (
    <Pressable accessibilityLabel="添加标签" hitSlop={12} onPress={change}>
      <Image source={ReportImages.Common.addIcon} style={styles.add} />
    </Pressable>
  )
  return (
    <DetailCard title="标签" tool={tool} failed={error} again={error ? refetch : undefined}>
      <View style={styles.tags}>
        {data?.map(tag => (
          <TagChip key={tag.tagId} tag={tag} />
        ))}
      </View>
    </DetailCard>
  )
}

const {scaleSize} = officeDesign

const styles = StyleSheet.create({
  tags: {flexDirection: 'row', flexWrap: 'wrap', gap: scaleSize(16)},
  add: {width: scaleSize(40), height: scaleSize(40)},
})
