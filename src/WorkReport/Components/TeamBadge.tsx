import {ImageBackground, StyleSheet} from 'react-native'
import {colours} from '../../ui/colours'
import {officeDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {ReportImages} from '../Assets/images'

/** Stands for a team: the beginning of its name. */
export const TeamBadge = ({name}: {name: string}) => (
  <ImageBackground source={ReportImages.Common.bg_team_head} style={styles.badge}>
    <Text style={styles.text}>{Array.from(name).slice(0, 2).join('')}</Text>
  </ImageBackground>
)

const {scaleSize} = officeDesign

const styles = StyleSheet.create({
  badge: {width: scaleSize(88), height: scaleSize(88), alignItems: 'center', justifyContent: 'center'},
  text: {fontSize: scaleSize(28), fontWeight: 'bold', color: colours.main},
})
