import type {ReactNode} from 'react'
import {StyleSheet, View} from 'react-native'
import {colours} from '../colours'
import {Word} from '../Press'
import {phoneDesign} from '../scale'
import {Text} from '../Text'

const {scaleSize} = phoneDesign
const corner = scaleSize(30)

/** The ground of whatever comes up from the bottom of the screen. */
export const sheet = {
  borderTopLeftRadius: corner,
  borderTopRightRadius: corner,
  overflow: 'hidden',
  backgroundColor: colours.white,
} as const

type Props = {title?: string; cancel: () => void; confirm: () => void; children: ReactNode}

/** Something to choose from, under "取消" and "确定". */
export const AnswerSheet = ({title, cancel, confirm, children}: Props) => (
  <View style={styles.sheet}>
    <View style={styles.head}>
      <Word hitSlop={12} style={styles.cancel} onPress={cancel}>
        取消
      </Word>
      {title ? (
        <Text accessibilityRole="header" style={styles.title} numberOfLines={1}>
          {title}
        </Text>
      ) : null}
      <Word hitSlop={12} style={styles.confirm} onPress={confirm}>
        确定
      </Word>
    </View>
    {children}
  </View>
)

const styles = StyleSheet.create({
  sheet: {...sheet, flexShrink: 1, paddingBottom: scaleSize(16)},
  head: {
    height: scaleSize(56),
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: scaleSize(12),
    paddingHorizontal: scaleSize(26),
  },
  title: {flexShrink: 1, fontSize: scaleSize(17), fontWeight: 'bold', color: colours.title},
  cancel: {fontSize: scaleSize(15), color: colours.content},
  confirm: {fontSize: scaleSize(15), color: colours.main},
})
