import {StyleSheet, View, type StyleProp, type ViewStyle} from 'react-native'
import {colours} from '../../ui/colours'
import {Pressable} from '../../ui/Press'
import {phoneDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'

type Props = {
  titleList: string[]
  selectIndex?: number
  onChangeIndex?: (index: number) => void
  styleBox?: StyleProp<ViewStyle>
}

export function CircleTabBar({titleList, selectIndex = 0, onChangeIndex, styleBox}: Props) {
  return (
    <View style={[styles.bar, styleBox]} accessibilityRole="tablist">
      {titleList.map((title, index) => {
        const selected = index === selectIndex
        return (
          <Pressable
            key={title}
            accessibilityRole="tab"
            accessibilityState={{selected}}
            style={styles.tab}
            onPress={() => onChangeIndex?.(index)}>
            <Text style={[styles.title, selected && styles.selected]}>{title}</Text>
            <View style={[styles.mark, selected && styles.marked]} />
          </Pressable>
        )
      })}
    </View>
  )
}

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  bar: {flexDirection: 'row', justifyContent: 'center'},
  tab: {width: scaleSize(72), height: scaleSize(40), alignItems: 'center', justifyContent: 'flex-end'},
  title: {fontSize: scaleSize(14), lineHeight: scaleSize(24), color: colours.content},
  selected: {fontSize: scaleSize(16), fontWeight: 'bold', color: colours.title},
  mark: {width: scaleSize(16), height: scaleSize(3), marginTop: scaleSize(4), borderRadius: scaleSize(2)},
  marked: {backgroundColor: colours.main},
})
