import {StyleSheet, View} from 'react-native'
import {statusBarHeight} from '../../device/host'
import {SearchBox} from '../../office/SearchBox'
import {colours} from '../../ui/colours'
import {Word} from '../../ui/Press'
import {phoneDesign} from '../../ui/scale'

type Props = {text: string; change: (text: string) => void; goBack: () => void}

/** In place of the title bar on a screen that searches. */
export const SearchHead = ({text, change, goBack}: Props) => (
  <View style={styles.head}>
    <SearchBox autoFocus text={text} change={change} placeholder="搜索" style={styles.box} />
    <Word hitSlop={12} style={styles.cancel} onPress={goBack}>
      取消
    </Word>
  </View>
)

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  head: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: scaleSize(12),
    paddingTop: statusBarHeight() + scaleSize(8),
    paddingBottom: scaleSize(8),
    paddingHorizontal: scaleSize(16),
  },
  box: {flex: 1, marginHorizontal: 0},
  cancel: {fontSize: scaleSize(15), color: colours.title},
})
