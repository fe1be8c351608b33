import type {ReactNode} from 'react'
import {Image, StyleSheet, View, type ImageSourcePropType} from 'react-native'
import {colours} from '../../ui/colours'
import {phoneDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {ChatImages} from '../images'

type Props = {picture?: ImageSourcePropType; text?: string; detail?: ReactNode}

/** Where there is nothing to list. */
export const Nothing = ({picture = ChatImages.EmptyState.noTalk, text = '暂无数据', detail}: Props) => (
  <View style={styles.view}>
    <Image source={picture} style={styles.picture} />
    <Text style={styles.text}>{text}</Text>
    {detail && <Text style={styles.detail}>{detail}</Text>}
  </View>
)

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  view: {alignItems: 'center', padding: scaleSize(24)},
  picture: {width: scaleSize(142), height: scaleSize(120)},
  text: {marginTop: scaleSize(12), fontSize: scaleSize(14), color: colours.content},
  detail: {marginTop: scaleSize(6), fontSize: scaleSize(12), color: colours.tips},
})
