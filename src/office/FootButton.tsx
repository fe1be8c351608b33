import type {ReactNode} from 'react'
import {ActivityIndicator, StyleSheet, View} from 'react-native'
import {colours} from '../ui/colours'
import {Pressable} from '../ui/Press'
import {officeDesign} from '../ui/scale'
import {Text} from '../ui/Text'

type Props = {
  text: string
  onPress: () => void
  /** what it has begun is still under way */
  busy?: boolean
  disabled?: boolean
  /** another way to end it, which the button outshines; `busy` like the button itself */
  lesser?: {text: string; onPress: () => void; busy?: boolean}
  /** stands before the button */
  children?: ReactNode
}

/** The button that ends a screen, at its foot. */
export function FootButton({text, onPress, busy = false, disabled = busy, lesser, children}: Props) {
  return (
    <View style={styles.foot}>
      {children}
      {lesser && (
        <Pressable
          accessibilityLabel={lesser.text}
          accessibilityState={{disabled, busy: lesser.busy}}
          disabled={disabled}
          style={[styles.button, styles.lesser, disabled && styles.disabled]}
          onPress={lesser.onPress}>
          {/* It is too narrow for both. */}
          {lesser.busy ? (
            <ActivityIndicator size="small" color={colours.main} />
          ) : (
            <Text style={[styles.text, styles.lesserText]}>{lesser.text}</Text>
          )}
        </Pressable>
      )}
      <Pressable
        accessibilityState={{disabled, busy}}
        disabled={disabled}
        style={[styles.button, disabled && styles.disabled]}
        onPress={onPress}>
        {busy && <ActivityIndicator size="small" color={colours.white} />}
        <Text style={styles.text}>{text}</Text>
      </Pressable>
    </View>
  )
}

const {scaleSize} = officeDesign

const styles = StyleSheet.create({
  foot: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: scaleSize(24),
    paddingVertical: scaleSize(20),
    paddingHorizontal: scaleSize(32),
    backgroundColor: colours.white,
  },
  button: {
    flex: 2,
    height: scaleSize(88),
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: scaleSize(12),
    borderRadius: scaleSize(44),
    backgroundColor: colours.main,
  },
  lesser: {flex: 1, borderWidth: 1, borderColor: colours.main, backgroundColor: colours.white},
  disabled: {opacity: 0.4},
  text: {fontSize: scaleSize(32), color: colours.white},
  lesserText: {color: colours.main},
})
