import type {ReactNode} from 'react'
import {Image, StyleSheet, View} from 'react-native'
import {colours} from '../ui/colours'
import {icons} from '../ui/icons'
import {Pressable} from '../ui/Press'
import {officeDesign} from '../ui/scale'
import {Text} from '../ui/Text'
import {fileIcon} from './icons'

type Props = {
  name: string
  path: string
  /** how much of it has been sent, while it is on its way */
  sent?: number
  onPress?: () => void
  /** a button at the right end, in place of the arrow of a file that opens */
  tool?: ReactNode
}

/** A file that is no picture. */
export function FileRow({name, path, sent, onPress, tool}: Props) {
  return (
    <View style={styles.row}>
      <Pressable touch="row" style={styles.file} onPress={onPress}>
        <Image source={fileIcon(path)} style={styles.icon} />
        <Text style={styles.name} numberOfLines={1} ellipsizeMode="middle">
          {name.slice(name.lastIndexOf('/') + 1)}
        </Text>
        {onPress && !tool && <Image source={icons.right} style={styles.arrow} />}
      </Pressable>
      {tool && <View style={styles.tool}>{tool}</View>}
      {sent !== undefined && <View style={[styles.sent, {width: `${sent * 100}%`}]} />}
    </View>
  )
}

const {scaleSize} = officeDesign

const styles = StyleSheet.create({
  row: {
    height: scaleSize(96),
    flexDirection: 'row',
    alignItems: 'center',
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: colours.line,
    borderRadius: scaleSize(12),
    backgroundColor: colours.white,
    overflow: 'hidden',
  },
  file: {
    flex: 1,
    alignSelf: 'stretch',
    flexDirection: 'row',
    alignItems: 'center',
    gap: scaleSize(16),
    paddingHorizontal: scaleSize(20),
  },
  icon: {width: scaleSize(56), height: scaleSize(56)},
  name: {flex: 1, fontSize: scaleSize(28), color: colours.title},
  arrow: {width: scaleSize(32), height: scaleSize(32)},
  tool: {marginRight: scaleSize(20)},
  sent: {position: 'absolute', left: 0, bottom: 0, height: scaleSize(4), backgroundColor: colours.main},
})
