import {use} from 'react'
import {ActivityIndicator, Image, StyleSheet, View} from 'react-native'
import {Failure, noNetwork} from '../http/envelope'
import {colours} from '../ui/colours'
import {icons} from '../ui/icons'
import {ListFailure} from '../ui/lists/PagedList'
import {officeDesign} from '../ui/scale'
import {Text} from '../ui/Text'

type Props = {
  needLoading: boolean
  /** where it is known also why */
  failed?: boolean | Error | null
  /** what is said of an empty list */
  nothing?: string
  /** tries once more what has failed */
  again?: () => void
}

/** In place of a list: it is on its way, it couldn't be loaded, or it is empty. */
export function NoData({needLoading, failed, nothing = '暂无内容', again}: Props) {
  const ofList = use(ListFailure)
  const {message} = [failed, ofList].find(why => why instanceof Failure) ?? new Failure()
  return (
    <View style={styles.view}>
      {needLoading ? (
        <Loading />
      ) : (
        <>
          <Image source={failed && message === noNetwork ? icons.noNetwork : icons.nothing} style={styles.picture} />
          <Text style={styles.text}>{failed ? message : nothing}</Text>
          {failed && again && (
            <Text accessibilityRole="button" style={styles.again} onPress={again}>
              重试
            </Text>
          )}
        </>
      )}
    </View>
  )
}

/** Rows are on their way. */
export const Loading = () => (
  <View style={styles.loading}>
    <ActivityIndicator size="small" color={colours.main} />
    <Text style={styles.text}>数据加载中...</Text>
  </View>
)

const {scaleSize} = officeDesign

const styles = StyleSheet.create({
  view: {
    flex: 1,
    alignItems: 'center',
    paddingTop: scaleSize(60),
  },
  loading: {flexDirection: 'row', alignItems: 'center', gap: scaleSize(12)},
  picture: {width: scaleSize(380), height: scaleSize(322), marginTop: scaleSize(80), marginBottom: scaleSize(20)},
  text: {fontSize: scaleSize(26), color: colours.tips},
  again: {padding: scaleSize(32), fontSize: scaleSize(30), color: colours.main},
})
