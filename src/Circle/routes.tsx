import {View} from 'react-native'
import {Text} from '../ui/Text'

export default function circle() {
  return <View><Text>work circle</Text></View>
}
