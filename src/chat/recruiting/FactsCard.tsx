import type {ReactNode} from 'react'
import {StyleSheet, View} from 'react-native'
import {colours} from '../../ui/colours'
import {Pressable} from '../../ui/Press'
import {phoneDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {useRoom} from '../room'

type Props = {title: string; pay: string; facts: string; children: ReactNode; onPress: () => void}

/** The person or the job that a dialog is about. A tap anywhere opens it. */
export function FactsCard({title, pay, facts, children, onPress}: Props) {
  const {look} = useRoom()
  return (
    <Pressable touch="row" style={styles.card} onPress={onPress}>
      <View style={styles.line}>
        <Text style={styles.title} numberOfLines={1}>
          {title}
        </Text>
        <Text style={[styles.pay, {color: look.accent}]}>{pay}</Text>
      </View>
      <Text style={styles.facts}>{facts}</Text>
      <View style={styles.foot}>{children}</View>
    </Pressable>
  )
}

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  card: {
    marginHorizontal: scaleSize(16),
    marginVertical: scaleSize(10),
    padding: scaleSize(16),
    borderRadius: scaleSize(12),
    backgroundColor: colours.white,
  },
  line: {flexDirection: 'row', justifyContent: 'space-between', alignItems: 'center', gap: scaleSize(12)},
  title: {flexShrink: 1, fontSize: scaleSize(16), fontWeight: 'bold', color: colours.chatTitle},
  pay: {fontSize: scaleSize(13), fontWeight: 'bold'},
  facts: {marginTop: scaleSize(8), marginBottom: scaleSize(16), fontSize: scaleSize(13), color: colours.remark},
  foot: {paddingTop: scaleSize(12), gap: scaleSize(4), borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: colours.line},
})
