import type {ReactNode} from 'react'
import {ActivityIndicator, Pressable, StyleSheet, View} from 'react-native'
import {colours} from '../ui/colours'
import {officeDesign} from '../ui/scale'
import {Text} from '../ui/Text'

type Props = {
  text: string
  onPress: () => void
  /** what it has begun is still under way */
  busy?: boolean
  disabled?: boolean
  /** stands before the button, such as a lesser one */
  children?: ReactNode
}

/** The button that ends a screen, at its foot. */
export function FootButton({text, onPress, busy = false, disabled = busy, children}: Props) {
  return (
    <View style={styles.foot}>
      {children}
      <Pressable
        accessibilityRole="button"
        accessibilityState={{disabled, busy}}
        disabled={disabled}
        style={({pressed}) => [styles.button, (pressed || disabled) && styles.faint]}
        onPress={onPress}>
        {busy && <ActivityIndicator size="small" color="#FFFFFF" />}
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
    backgroundColor: '#FFFFFF',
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
  faint: {opacity: 0.6},
  text: {fontSize: scaleSize(32), color: '#FFFFFF'},
})
