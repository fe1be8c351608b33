import {StyleSheet} from 'react-native'
import {colours} from '../../ui/colours'
import {phoneDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'

export const PinnedBadge = () => <Text style={styles.badge}>置顶</Text>

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  badge: {
    paddingHorizontal: scaleSize(4),
    borderWidth: 1,
    borderColor: colours.main,
    borderRadius: scaleSize(4),
    fontSize: scaleSize(11),
    lineHeight: scaleSize(16),
    color: colours.main,
  },
})
