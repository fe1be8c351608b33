import type {ReactNode} from 'react'
import {Image, StyleSheet, View} from 'react-native'
import {colours} from '../ui/colours'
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
  /** stands at the right end */
  children?: ReactNode
}

/** A file that is no picture. */
export function FileRow({name, path, sent, onPress, children}: Props) {
  const content = (
    <>
      <Image source={fileIcon(path)} style={styles.icon} />
      <Text style={styles.name} numberOfLines={1} ellipsizeMode="middle">
        {name.slice(name.lastIndexOf('/') + 1)}
      </Text>
      {children}
      {sent !== undefined && <View style={[styles.sent, {width: `${sent * 100}%`}]} />}
    </>
  )
  // A disabled button would disable the one that stands in it.
  if (!onPress) return <View style={styles.row}>{content}</View>
  return (
    <Pressable touch="row" style={styles.row} onPress={onPress}>
      {content}
    </Pressable>
  )
}

const {scaleSize} = officeDesign

const styles = StyleSheet.create({
  row: {
    height: scaleSize(96),
    flexDirection: 'row',
    alignItems: 'center',
    gap: scaleSize(16),
    paddingHorizontal: scaleSize(20),
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: colours.line,
    borderRadius: scaleSize(12),
    backgroundColor: colours.white,
    overflow: 'hidden',
  },
  icon: {width: scaleSize(56), height: scaleSize(56)},
  name: {flex: 1, fontSize: scaleSize(28), color: colours.title},
  sent: {position: 'absolute', left: 0, bottom: 0, height: scaleSize(4), backgroundColor: colours.main},
})
