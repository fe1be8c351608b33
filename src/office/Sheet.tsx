import type {ReactNode} from 'react'
import {ActivityIndicator, Image, StyleSheet, View, type ImageSourcePropType} from 'react-native'
import {colours} from '../ui/colours'
import {icons} from '../ui/icons'
import {sheet} from '../ui/overlays/sheet'
import {Pressable} from '../ui/Press'
import {officeDesign} from '../ui/scale'
import {Text} from '../ui/Text'

type Props = {
  title: string
  /** stands at the right of the title */
  tool?: ReactNode
  /** leads back to the sheet below */
  onBack?: () => void
  /** gives everything its first value back */
  onReset?: () => void
  onClose?: () => void
  /** without it a tap in the content is the answer */
  confirm?: {
    text?: string
    disabled?: boolean
    /** looks disabled, and says at a tap what is missing */
    pale?: boolean
    /** what it has begun is still under way */
    busy?: boolean
    onPress: () => void
  }
  children: ReactNode
}

/** The frame of a bottom drawer: a title, the content, and "确定". */
export function Sheet({title, tool: own, onBack, onReset, onClose, confirm, children}: Props) {
  const tool = (name: string, icon: ImageSourcePropType, onPress: () => void) => (
    <Pressable accessibilityLabel={name} hitSlop={12} onPress={onPress}>
      <Image source={icon} style={styles.tool} />
    </Pressable>
  )
  return (
    <View style={styles.sheet}>
      <View style={styles.head}>
        {onBack && tool('返回', icons.back, onBack)}
        <Text accessibilityRole="header" style={styles.title} numberOfLines={2}>
          {title}
        </Text>
        {own}
        {onReset && tool('重置', icons.reset, onReset)}
        {onClose && tool('关闭', icons.close, onClose)}
      </View>
      <View style={styles.content}>{children}</View>
      {confirm && (
        <Pressable
          accessibilityState={{busy: confirm.busy}}
          disabled={confirm.disabled || confirm.busy}
          style={[styles.confirm, (confirm.disabled || confirm.busy || confirm.pale) && styles.disabled]}
          onPress={confirm.onPress}>
          {confirm.busy && <ActivityIndicator size="small" color={colours.white} />}
          <Text style={styles.confirmText}>{confirm.text ?? '确定'}</Text>
        </Pressable>
      )}
    </View>
  )
}

const {scaleSize} = officeDesign

const styles = StyleSheet.create({
  sheet: {...sheet, maxHeight: scaleSize(1022), flexShrink: 1, paddingBottom: scaleSize(32)},
  head: {
    height: scaleSize(114),
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: scaleSize(24),
    paddingHorizontal: scaleSize(52),
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: colours.line,
  },
  title: {flexShrink: 1, fontSize: scaleSize(34), fontWeight: 'bold', color: colours.title},
  tool: {width: scaleSize(40), height: scaleSize(40)},
  content: {flexShrink: 1, paddingHorizontal: scaleSize(52)},
  confirm: {
    height: scaleSize(92),
    marginTop: scaleSize(24),
    marginHorizontal: scaleSize(52),
    borderRadius: scaleSize(46),
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: scaleSize(12),
    backgroundColor: colours.main,
  },
  disabled: {opacity: 0.4},
  confirmText: {fontSize: scaleSize(32), color: colours.white},
})
