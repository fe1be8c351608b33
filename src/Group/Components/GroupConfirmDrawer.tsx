import {StyleSheet, View} from 'react-native'
import {colours} from '../../ui/colours'
import {useDrawer} from '../../ui/overlays/drawers'
import {Pressable} from '../../ui/Press'
import {phoneDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'

type Props = {text?: string; answer: (sure: boolean) => void}

/** Asks from the bottom of the screen whether the user is sure. */
function GroupConfirmDrawer({text, answer}: Props) {
  return (
    <View style={styles.drawer}>
      {text ? <Text style={styles.text}>{text}</Text> : null}
      <Pressable touch="row" style={styles.button} onPress={() => answer(true)}>
        <Text style={styles.sure}>确定</Text>
      </Pressable>
      <Pressable touch="row" style={[styles.button, styles.cancel]} onPress={() => answer(false)}>
        <Text style={styles.cancelText}>取消</Text>
      </Pressable>
    </View>
  )
}

/** Answers with the button that was tapped, or nothing where the drawer was put away. */
export const useConfirmDrawer = (): ((text?: string) => Promise<boolean | undefined>) =>
  useDrawer<boolean, [text?: string]>((answer, text) => <GroupConfirmDrawer text={text} answer={answer} />, {asks: true})

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  drawer: {
    margin: scaleSize(12),
    marginBottom: scaleSize(24),
    padding: scaleSize(12),
    borderRadius: scaleSize(16),
    backgroundColor: colours.white,
  },
  text: {
    paddingHorizontal: scaleSize(12),
    paddingTop: scaleSize(8),
    paddingBottom: scaleSize(16),
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: colours.line,
    textAlign: 'center',
    fontSize: scaleSize(13),
    lineHeight: scaleSize(20),
    color: colours.content,
  },
  button: {height: scaleSize(48), alignItems: 'center', justifyContent: 'center'},
  sure: {fontSize: scaleSize(16), fontWeight: 'bold', color: colours.danger},
  cancel: {borderRadius: scaleSize(10), backgroundColor: colours.screen},
  cancelText: {fontSize: scaleSize(16), color: colours.title},
})
