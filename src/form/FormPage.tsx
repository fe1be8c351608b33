import type {ReactNode} from 'react'
import {ScrollView, StyleSheet, View, type ScrollViewProps} from 'react-native'
import {officeDesign} from '../ui/scale'
import type {Places} from './places'

/** Scrolls a form's fields. The one in which the user writes stays above the keyboard. */
export const FormPage = ({places, ...page}: ScrollViewProps & {places: Places}) => (
  <ScrollView
    ref={places.page}
    contentContainerStyle={styles.content}
    keyboardShouldPersistTaps="handled"
    onLayout={places.showFocused}
    {...page}
  />
)

/** Around a field, so that the page can scroll to it. */
export const FieldPlace = ({places, id, children}: {places: Places; id: string; children: ReactNode}) => (
  <View ref={places.row(id)} collapsable={false}>
    {children}
  </View>
)

const {scaleSize} = officeDesign

const styles = StyleSheet.create({content: {paddingBottom: scaleSize(40)}})
