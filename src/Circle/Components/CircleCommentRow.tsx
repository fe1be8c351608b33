import {Pressable, StyleSheet, View} from 'react-native'
import {Text} from '../../ui/Text'
import {useTimed} from '../../ui/useTimed'
import {CircleUtils} from '../CircleUtils'
import type {Comment} from '../records'
import {CirclePostHeader} from './CirclePostHeader'
import {CircleCommonStyles} from './styles'

type Props = {
  data: Comment
  onHeadPress?: () => void
  /** answer this comment */
  onPress?: () => void
}

/** One comment on a post's page. */
export function CircleCommentRow({data, onHeadPress, onPress}: Props) {
  const {fromUid, fromUname, toUname} = data
  const time = useTimed(() => CircleUtils.transformTime(data.createTime))
  return (
    <View>
      <CirclePostHeader
        type="custom"
        HeadImg={{width: 28, height: 28, radius: 4, fontSize: 10, userId: fromUid, userName: fromUname}}
        title={toUname && toUname !== fromUname ? `${fromUname} 回复 ${toUname}` : fromUname}
        style={styles.header}
        styleTitle={styles.name}
        onHeadPress={onHeadPress}
      />
      <View style={styles.body}>
        <Text style={styles.text} selectable>{data.content}</Text>
        <View style={styles.foot}>
          <Text style={CircleCommonStyles.minText}>{time} · </Text>
          <Pressable accessibilityRole="button" hitSlop={10} onPress={onPress}>
            <Text style={[CircleCommonStyles.minText, CircleCommonStyles.mainColor]}>回复</Text>
          </Pressable>
        </View>
      </View>
    </View>
  )
}

const {scaleSize} = CircleUtils

const styles = StyleSheet.create({
  header: {paddingBottom: scaleSize(4)},
  name: {fontSize: scaleSize(14), fontWeight: 'normal', color: '#7F848B'},
  body: {paddingLeft: scaleSize(50), paddingRight: scaleSize(12), paddingBottom: scaleSize(6)},
  text: {fontSize: scaleSize(15), lineHeight: scaleSize(22), color: '#353739'},
  foot: {flexDirection: 'row', alignItems: 'center', marginTop: scaleSize(4)},
})
