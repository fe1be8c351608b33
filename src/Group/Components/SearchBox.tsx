import {Image, StyleSheet, View} from 'react-native'
import {colours} from '../../ui/colours'
import {phoneDesign} from '../../ui/scale'
import {Input} from '../../ui/Text'
import {GroupImages} from '../assets/images'

type Props = {value: string; onChangeText: (text: string) => void; autoFocus?: boolean}

export function SearchBox({value, onChangeText, autoFocus}: Props) {
  return (
    <View style={styles.box}>
      <Image source={GroupImages.Common.search} style={styles.icon} />
      <Input
        style={styles.input}
        placeholder="搜索"
        placeholderTextColor={colours.tips}
        returnKeyType="search"
        clearButtonMode="while-editing"
        autoFocus={autoFocus}
        value={value}
        onChangeText={onChangeText}
      />
    </View>
  )
}

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  box: {
    height: scaleSize(38),
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: scaleSize(10),
    borderRadius: scaleSize(10),
    backgroundColor: '#FFFFFF',
  },
  icon: {width: scaleSize(20), height: scaleSize(20), marginRight: scaleSize(8)},
  input: {flex: 1, height: '100%', padding: 0, fontSize: scaleSize(15), color: colours.title},
})
