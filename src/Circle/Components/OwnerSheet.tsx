import {StyleSheet, View} from 'react-native'
import {useOnce} from '../../tasks/useOnce'
import {colours} from '../../ui/colours'
import {Pressable} from '../../ui/Press'
import {phoneDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'

type Props = {
  onDelete: () => Promise<void>
  onCancel: () => void
}

/** What the owner can do with a post. */
export function OwnerSheet({onDelete, onCancel}: Props) {
  const [remove, busy] = useOnce(onDelete)
  return (
    <View style={styles.sheet}>
      <Pressable touch="row" disabled={busy} style={styles.row} onPress={remove}>
        <Text style={[styles.delete, busy && styles.waiting]}>删除</Text>
      </Pressable>
      <Pressable touch="row" style={[styles.row, styles.cancelRow]} onPress={onCancel}>
        <Text style={styles.cancel}>取消</Text>
      </Pressable>
    </View>
  )
}

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  sheet: {
    width: scaleSize(363),
    paddingVertical: scaleSize(12),
    marginLeft: scaleSize(6),
    marginBottom: scaleSize(6),
    borderRadius: scaleSize(30),
    backgroundColor: colours.white,
    alignItems: 'center',
  },
  row: {
    width: scaleSize(299),
    height: scaleSize(64),
    borderRadius: scaleSize(16),
    alignItems: 'center',
    justifyContent: 'center',
  },
  delete: {fontSize: scaleSize(17), fontWeight: 'bold', color: colours.title},
  waiting: {color: colours.tips},
  cancelRow: {height: scaleSize(56), marginTop: scaleSize(24), backgroundColor: colours.screen},
  cancel: {fontSize: scaleSize(17), color: colours.title},
})
