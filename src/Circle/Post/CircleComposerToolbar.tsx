import {Image, StyleSheet, View, type StyleProp, type ViewStyle} from 'react-native'
import {colours} from '../../ui/colours'
import {Pressable} from '../../ui/Press'
import {phoneDesign} from '../../ui/scale'
import {CircleImages} from '../Assets/images'
import {CircleCommonStyles} from '../Components/styles'

export function CircleComposerToolbar({style, onPressPickImg}: {style?: StyleProp<ViewStyle>; onPressPickImg: () => void}) {
  return (
    <View style={[styles.bar, style]}>
      <Pressable accessibilityLabel="选择图片或视频" hitSlop={12} onPress={onPressPickImg}>
        <Image source={CircleImages.picking} style={CircleCommonStyles.maxIcon} />
      </Pressable>
    </View>
  )
}

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  bar: {
    height: scaleSize(48),
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: scaleSize(16),
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: colours.line,
    backgroundColor: colours.white,
  },
})
