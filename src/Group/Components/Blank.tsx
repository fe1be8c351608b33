import {Image, StyleSheet, View, type ImageSourcePropType} from 'react-native'
import {colours} from '../../ui/colours'
import {Pressable} from '../../ui/Press'
import {phoneDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {GroupImages} from '../assets/images'

type Props = {text: string; picture?: ImageSourcePropType; again?: () => void}

/** In place of what a screen would show. `again` is for what may work the next time. */
export function Blank({text, picture, again}: Props) {
  return (
    <View style={styles.blank}>
      {picture && <Image source={picture} style={styles.picture} />}
      <Text style={styles.text}>{text}</Text>
      {again && (
        <Pressable hitSlop={12} onPress={again}>
          <Text style={styles.again}>重试</Text>
        </Pressable>
      )}
    </View>
  )
}

type FailedProps = {text?: string; again?: () => void}

export const Failed = ({text = '请求失败', again}: FailedProps) => (
  <Blank text={text} picture={GroupImages.Group.notData} again={again} />
)

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  blank: {alignItems: 'center', padding: scaleSize(24)},
  picture: {width: scaleSize(152), height: scaleSize(129), marginBottom: scaleSize(8)},
  text: {textAlign: 'center', fontSize: scaleSize(14), color: colours.tips},
  again: {marginTop: scaleSize(16), fontSize: scaleSize(15), color: colours.main},
})
