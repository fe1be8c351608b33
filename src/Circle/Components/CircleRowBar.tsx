import {useState, type ReactNode} from 'react'
import {StyleSheet, type ImageSourcePropType, type ImageStyle, type StyleProp, type ViewStyle} from 'react-native'
import {colours} from '../../ui/colours'
import {Pressable} from '../../ui/Press'
import {phoneDesign} from '../../ui/scale'
import {Input, Text} from '../../ui/Text'
import {CircleImages} from '../Assets/images'
import {CircleCachedImage} from './CircleCachedImage'
import {CircleCommonStyles} from './styles'

type Props = {
  /** what stands at the right; without a kind the row is a centred option */
  type?: 'text' | 'input' | 'checkbox' | 'icon' | 'textIcon' | 'iconText' | 'userDefined'
  title?: string
  text?: string
  subText?: string
  /** a red "*" before the title */
  titleMust?: boolean
  iconImg?: ImageSourcePropType
  styleIcon?: StyleProp<ImageStyle>
  definedNode?: ReactNode
  /** the checkbox at first; from then on it follows the user */
  check?: boolean
  textValue?: string
  style?: StyleProp<ViewStyle>
  onPress?: (title?: string, text?: string) => void
  onChangeText?: (text: string) => void
  onChangeCheck?: (check: boolean) => void
}

/** A row of the circle's settings. */
export function CircleRowBar(row: Props) {
  const {type, title, text, subText, titleMust, iconImg, styleIcon, style, onPress} = row
  if (!type) {
    return (
      <Pressable touch="row" style={[styles.option, style]} onPress={onPress && (() => onPress(text))}>
        <Text style={CircleCommonStyles.mainText}>{text}</Text>
        {subText ? <Text style={[CircleCommonStyles.minText, styles.subText]}>{subText}</Text> : null}
      </Pressable>
    )
  }
  return (
    <Pressable touch="row" style={[styles.row, style]} onPress={onPress && (() => onPress(title, text))}>
      {titleMust && <Text style={styles.must}>*</Text>}
      {type === 'iconText' && (
        <CircleCachedImage
          source={iconImg ?? CircleImages.comments}
          style={[CircleCommonStyles.maxIcon, styles.leading, styleIcon]}
        />
      )}
      <Text style={styles.title}>{title}</Text>
      <Value {...row} />
    </Pressable>
  )
}

function Value({type, title, text, iconImg, styleIcon, definedNode, check = false, textValue, ...changes}: Props) {
  const [value, setValue] = useState(textValue)
  const [checked, setChecked] = useState(check)
  const icon = <CircleCachedImage source={iconImg ?? CircleImages.riaght} style={[CircleCommonStyles.icon, styleIcon]} />
  switch (type) {
    case 'input':
      return (
        <Input
          style={styles.input}
          placeholder="请输入"
          placeholderTextColor={colours.tips}
          value={value}
          onChangeText={typed => {
            setValue(typed)
            changes.onChangeText?.(typed)
          }}
        />
      )
    case 'checkbox':
      return (
        <Pressable
          accessibilityRole="checkbox"
          accessibilityLabel={title}
          accessibilityState={{checked}}
          hitSlop={12}
          onPress={() => {
            setChecked(!checked)
            changes.onChangeCheck?.(!checked)
          }}>
          <CircleCachedImage source={checked ? CircleImages.checkbox : CircleImages.uncheckbox} style={CircleCommonStyles.icon} />
        </Pressable>
      )
    case 'icon':
      return icon
    case 'textIcon':
      return (
        <>
          <Text style={CircleCommonStyles.contentText}>{text || '请输入'}</Text>
          {icon}
        </>
      )
    case 'userDefined':
      return definedNode
    default:
      return <Text style={CircleCommonStyles.contentText}>{text}</Text>
  }
}

const {scaleSize} = phoneDesign
const line = {borderBottomWidth: StyleSheet.hairlineWidth, borderBottomColor: colours.line}

const styles = StyleSheet.create({
  option: {minHeight: scaleSize(56), paddingVertical: scaleSize(12), alignItems: 'center', justifyContent: 'center', ...line},
  subText: {marginTop: scaleSize(4)},
  row: {
    minHeight: scaleSize(54),
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: scaleSize(16),
    backgroundColor: colours.white,
    ...line,
  },
  must: {marginRight: scaleSize(4), fontSize: scaleSize(16), color: colours.alert},
  leading: {marginRight: scaleSize(10)},
  title: {flex: 1, fontSize: scaleSize(16), color: colours.title},
  input: {flex: 2, textAlign: 'right', fontSize: scaleSize(15), color: colours.title},
})
