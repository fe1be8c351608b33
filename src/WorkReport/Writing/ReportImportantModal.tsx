import {Image, StyleSheet, View} from 'react-native'
import {colours} from '../../ui/colours'
import {icons} from '../../ui/icons'
import {useDrawer} from '../../ui/overlays/drawers'
import {sheet} from '../../ui/overlays/sheet'
import {Pressable} from '../../ui/Press'
import {officeDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {ReportImages} from '../Assets/images'

const {reportStatus1, reportStatus2, reportStatus3} = ReportImages.Common

/** How urgent a report can be. */
export const urgencies = {
  1: {name: '普通', colour: colours.main, icon: reportStatus1},
  2: {name: '重要', colour: colours.important, icon: reportStatus2},
  3: {name: '紧急', colour: colours.urgent, icon: reportStatus3},
}

export type Urgency = keyof typeof urgencies

/** `await pickUrgency(chosen)` */
export function useUrgency() {
  return useDrawer<Urgency, [chosen: Urgency]>((answer, chosen) => (
    <View style={sheet}>
      {([1, 2, 3] as const).map(urgency => (
        <Pressable
          key={urgency}
          accessibilityRole="radio"
          accessibilityState={{checked: urgency === chosen}}
          touch="row"
          style={styles.row}
          onPress={() => answer(urgency)}>
          <Image source={urgencies[urgency].icon} style={styles.icon} />
          <Text style={styles.name}>{urgencies[urgency].name}</Text>
          {urgency === chosen && <Image source={icons.tickOn} style={styles.icon} />}
        </Pressable>
      ))}
      <Pressable touch="row" style={[styles.row, styles.cancel]} onPress={() => answer()}>
        <Text style={styles.cancelText}>取消</Text>
      </Pressable>
    </View>
  ))
}

const {scaleSize} = officeDesign

const styles = StyleSheet.create({
  row: {height: scaleSize(108), flexDirection: 'row', alignItems: 'center', gap: scaleSize(20), paddingHorizontal: scaleSize(40)},
  icon: {width: scaleSize(40), height: scaleSize(40)},
  name: {flex: 1, fontSize: scaleSize(32), color: colours.title},
  cancel: {justifyContent: 'center', borderTopWidth: scaleSize(16), borderTopColor: colours.screen},
  cancelText: {fontSize: scaleSize(32), color: colours.title},
})
