import {StyleSheet, View} from 'react-native'
import {colours} from '../../ui/colours'
import {GroupNavBar} from '../Components/GroupNavBar'

/** Links are not searched yet, and nothing leads here. */
export function GroupSerachUrl() {
  return (
    <View style={styles.screen}>
      <GroupNavBar />
    </View>
  )
}

const styles = StyleSheet.create({screen: {flex: 1, backgroundColor: colours.screen}})
