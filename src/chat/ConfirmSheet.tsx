import {Image, Pressable, StyleSheet, View} from 'react-native'
import {phoneDesign} from '../ui/scale'
import {Text} from '../ui/Text'
import {ChatImages} from './images'

type Props = {
  title: string
  text: string
  /** the last one is the main one */
  deeds: readonly (readonly [name: string, act: () => void])[]
  close: () => void
}

/** Says something from the bottom of the screen, and what can be done about it. */
export const ConfirmSheet = ({title, text, deeds, close}: Props) => (
  <View style={styles.sheet}>
    <Pressable accessibilityRole="button" accessibilityLabel="关闭面板" hitSlop={10} style={styles.close} onPress={close}>
      <Image source={ChatImages.Common.close} style={styles.icon} />
    </Pressable>
    <Text style={styles.title}>{title}</Text>
    <Text style={styles.text}>{text}</Text>
    <View style={styles.deeds}>
      {deeds.map(([name, act], at) => {
        const isMain = at === deeds.length - 1
        return (
          <Pressable key={name} accessibilityRole="button" style={[styles.deed, isMain && styles.main]} onPress={act}>
            <Text style={[styles.name, isMain && styles.mainName]}>{name}</Text>
          </Pressable>
        )
      })}
    </View>
  </View>
)

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  sheet: {
    paddingTop: scaleSize(20),
    paddingHorizontal: scaleSize(24),
    paddingBottom: scaleSize(30),
    borderTopLeftRadius: scaleSize(20),
    borderTopRightRadius: scaleSize(20),
    backgroundColor: '#FFFFFF',
  },
  close: {position: 'absolute', top: scaleSize(14), right: scaleSize(14), zIndex: 1},
  icon: {width: scaleSize(24), height: scaleSize(24)},
  title: {marginHorizontal: scaleSize(24), textAlign: 'center', fontSize: scaleSize(16), fontWeight: 'bold', color: '#353739'},
  text: {marginVertical: scaleSize(32), textAlign: 'center', fontSize: scaleSize(18), color: '#353739'},
  deeds: {flexDirection: 'row', gap: scaleSize(15)},
  deed: {
    flex: 1,
    height: scaleSize(48),
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: scaleSize(10),
    backgroundColor: 'rgba(55,112,235,0.1)',
  },
  main: {backgroundColor: '#3770EB'},
  name: {fontSize: scaleSize(16), color: '#3770EB'},
  mainName: {color: '#FFFFFF'},
})
