import {StyleSheet, View} from 'react-native'
import {useBack} from '../../hostpage/hooks'
import {colours} from '../../ui/colours'
import {GroupNavBar} from '../Components/GroupNavBar'

/** Links are not searched yet, and nothing leads here. */
export function GroupSerachUrl() {
  const back = useBack()
  return (
    <View style={styles.screen}>
      <GroupNavBar goBack={back} />
    </View>
  )
}

const styles = StyleSheet.create({screen: {flex: 1, backgroundColor: colours.screen}})
