import {StyleSheet, View} from 'react-native'
import {colours} from '../colours'
import {Pressable} from '../Press'
import {phoneDesign} from '../scale'
import {Text} from '../Text'
import {useDrawer} from './drawers'
import {sheet} from './sheet'

/** `const chosen = await menu('图片', '文件')`: one of these, from the bottom of the screen, or nothing. */
export function useMenu() {
  const open = useDrawer<string, [names: readonly string[]]>((answer, names) => (
    <MenuSheet names={names} onPick={name => answer(name)} onCancel={() => answer()} />
  ))
  return <Name extends string>(...names: Name[]) => open(names) as Promise<Name | undefined>
}

type Props = {names: readonly string[]; onPick: (name: string, at: number) => void; onCancel: () => void}

export const MenuSheet = ({names, onPick, onCancel}: Props) => (
  <View style={sheet}>
    {names.map((name, at) => (
      <Row key={at} name={name} onPress={() => onPick(name, at)} />
    ))}
    <View style={styles.gap} />
    <Row name="取消" onPress={onCancel} />
  </View>
)

const Row = ({name, onPress}: {name: string; onPress: () => void}) => (
  <Pressable touch="row" style={styles.row} onPress={onPress}>
    <Text style={styles.name}>{name}</Text>
  </Pressable>
)

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  row: {height: scaleSize(54), alignItems: 'center', justifyContent: 'center'},
  name: {fontSize: scaleSize(16), color: colours.title},
  gap: {height: scaleSize(8), backgroundColor: colours.screen},
})
