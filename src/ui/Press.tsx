import {createContext, use} from 'react'
import {Pressable as Plain, StyleSheet, type PressableProps} from 'react-native'

/** What can also be done with whatever is tapped here: screen readers offer it, as they know no swipe. */
export const MoreActions = createContext<readonly {label: string; act: () => void}[]>([])

/**
 * Whatever can be tapped, in place of React Native's own: it is a button for screen readers, and pales under the finger
 * unless its style says how it looks then.
 */
export function Pressable({style, ...press}: PressableProps) {
  const actions = use(MoreActions)
  return (
    <Plain
      accessibilityRole={press.onPress ? 'button' : undefined}
      accessibilityActions={actions.map(({label}) => ({name: label, label}))}
      onAccessibilityAction={({nativeEvent: {actionName}}) => actions.find(({label}) => label === actionName)?.act()}
      {...press}
      style={typeof style === 'function' ? style : ({pressed}) => [style, pressed && styles.pressed]}
    />
  )
}

const styles = StyleSheet.create({pressed: {opacity: 0.6}})
