import type {ReactNode} from 'react'
import {StyleSheet, View, type LayoutChangeEvent} from 'react-native'
import {AskAgain} from '../ui/Blank'
import {colours} from '../ui/colours'
import {officeDesign} from '../ui/scale'
import {Text} from '../ui/Text'

type Props = {
  title?: string
  /** beside the title */
  count?: number
  /** at its end */
  tool?: ReactNode
  /** What it shows couldn't be loaded: tries once more. */
  again?: () => void
  /** why, where that is known */
  failed?: Error | null
  onLayout?: (event: LayoutChangeEvent) => void
  children: ReactNode
}

/** A part of the page of a report or an approval. */
export const DetailCard = ({title, count = 0, tool, again, failed, onLayout, children}: Props) => (
  <View style={styles.card} onLayout={onLayout}>
    {title && (
      <View style={styles.head}>
        <Text accessibilityRole="header" style={styles.title}>
          {title}
        </Text>
        <Text style={styles.count}>{count > 0 ? count : ''}</Text>
        {tool}
      </View>
    )}
    {children}
    {again && <AskAgain failed={failed} onPress={again} />}
  </View>
)

const {scaleSize} = officeDesign

const styles = StyleSheet.create({
  card: {
    marginTop: scaleSize(20),
    marginHorizontal: scaleSize(24),
    padding: scaleSize(28),
    borderRadius: scaleSize(16),
    backgroundColor: colours.white,
  },
  head: {flexDirection: 'row', alignItems: 'center', gap: scaleSize(12), marginBottom: scaleSize(20)},
  title: {fontSize: scaleSize(32), fontWeight: 'bold', color: colours.title},
  count: {flex: 1, fontSize: scaleSize(26), color: colours.content},
})
