import {StyleSheet, View} from 'react-native'
import {useBack} from '../hostpage/hooks'
import {Text} from '../ui/Text'

/** Shows that a page of the reports runs. No control leads to it. */
export function Demo() {
  return (
    <View style={styles.screen}>
      <Text style={styles.title}>我是demo</Text>
      <Text accessibilityRole="button" onPress={useBack()}>
        我返回
      </Text>
    </View>
  )
}

const styles = StyleSheet.create({
  screen: {flex: 1, alignItems: 'center', justifyContent: 'center', gap: 20},
  title: {fontSize: 24, fontWeight: 'bold'},
})
