import {StyleSheet, View} from 'react-native'
import {colours, faded} from '../../ui/colours'
import {Pressable} from '../../ui/Press'
import {phoneDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {ChatSheet} from './ChatSheet'

type Props = {
  title: string
  text: string
  /** the last one is the main one */
  deeds: readonly (readonly [name: string, act: () => void])[]
  close: () => void
}

/** Says something from the bottom of the screen, and what can be done about it. */
export const ConfirmSheet = ({title, text, deeds, close}: Props) => (
  <ChatSheet centred title={title} close={close}>
    <Text style={styles.text}>{text}</Text>
    <View style={styles.deeds}>
      {deeds.map(([name, act], at) => {
        const isMain = at === deeds.length - 1
        return (
          <Pressable key={name} style={[styles.deed, isMain && styles.main]} onPress={act}>
            <Text style={[styles.name, isMain && styles.mainName]}>{name}</Text>
          </Pressable>
        )
      })}
    </View>
  </ChatSheet>
)

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  text: {
    marginTop: scaleSize(24),
    marginBottom: scaleSize(32),
    textAlign: 'center',
    fontSize: scaleSize(18),
    color: colours.title,
  },
  deeds: {alignSelf: 'stretch', flexDirection: 'row', gap: scaleSize(15)},
  deed: {
    flex: 1,
    height: scaleSize(48),
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: scaleSize(10),
    backgroundColor: faded(colours.main, 0.1),
  },
  main: {backgroundColor: colours.main},
  name: {fontSize: scaleSize(16), color: colours.main},
  mainName: {color: colours.white},
})
