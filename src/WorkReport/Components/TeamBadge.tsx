import {StyleSheet, View} from 'react-native'
import {colours} from '../../ui/colours'
import {Backdrop} from '../../ui/pictures/Backdrop'
import {officeDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {ReportImages} from '../Assets/images'

/** Stands for a team: the beginning of its name. */
export const TeamBadge = ({name}: {name: string}) => (
  <View style={styles.badge}>
    <Backdrop source={ReportImages.Common.bg_team_head} />
    <Text style={styles.text}>{Array.from(name).slice(0, 2).join('')}</Text>
  </View>
)

const {scaleSize} = officeDesign

const styles = StyleSheet.create({
  badge: {width: scaleSize(88), height: scaleSize(88), alignItems: 'center', justifyContent: 'center'},
  text: {fontSize: scaleSize(28), fontWeight: 'bold', color: colours.main},
})
