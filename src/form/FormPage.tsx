import {useEffect, type ReactNode} from 'react'
import {Keyboard, ScrollView, StyleSheet, View, type ScrollViewProps} from 'react-native'
import {officeDesign} from '../ui/scale'
import type {Places} from './places'

type Props = ScrollViewProps & {
  places: Places
  /** it is being sent: what is changed now would be lost */
  still?: boolean
}

/** Scrolls a form's fields. The one in which the user writes stays above the keyboard. */
export function FormPage({places, still = false, ...page}: Props) {
  useEffect(() => {
    if (still) Keyboard.dismiss()
  }, [still])

  return (
    <ScrollView
      ref={places.page}
      contentContainerStyle={[styles.content, still && styles.still]}
      keyboardShouldPersistTaps="handled"
      onLayout={places.showFocused}
      {...page}
    />
  )
}

/** Around a field, so that the page can scroll to it. */
export const FieldPlace = ({places, id, children}: {places: Places; id: string; children: ReactNode}) => (
  <View ref={places.row(id)} collapsable={false}>
    {children}
  </View>
)

const {scaleSize} = officeDesign

const styles = StyleSheet.create({
  content: {paddingBottom: scaleSize(40)},
  // It can still be scrolled and read.
  still: {pointerEvents: 'none'},
})
