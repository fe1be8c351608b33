import {Fragment} from 'react'
import {Image, StyleSheet, View} from 'react-native'
import {colours} from '../../ui/colours'
import {phoneDesign} from '../../ui/scale'
import {Text, textScale} from '../../ui/Text'
import {useRoom} from '../room'
import {emojis} from './emojis'

const code = /(\[[A-Za-z0-9/\u4e00-\u9fa5]+\])/

/** A text in which the codes of emojis are drawn as pictures. */
export function TextBody({text, own}: {text: string; own: boolean}) {
  const {look} = useRoom()
  const parts = text.split(code)
  return (
    <View style={[styles.bubble, own ? [styles.own, {backgroundColor: look.own}] : styles.others]}>
      <Text style={styles.text}>
        {parts.map((part, at) => {
          // Every second part is a code. The words beside them may be the name of something that every object has.
          const picture = at % 2 === 1 && emojis[part]
          return (
            <Fragment key={at}>
              {picture ? (
                // A picture alone would make its line higher.
                <View style={styles.place}>
                  <Image source={picture} accessibilityLabel={part} style={styles.emoji} />
                </View>
              ) : (
                part
              )}
            </Fragment>
          )
        })}
      </Text>
    </View>
  )
}

const {scaleSize} = phoneDesign
const size = scaleSize(16)
/** The words beside an emoji, as large as the phone writes them. */
const written = size * textScale()

const styles = StyleSheet.create({
  bubble: {
    maxWidth: scaleSize(240),
    minHeight: scaleSize(40),
    paddingHorizontal: scaleSize(12),
    paddingVertical: scaleSize(8),
    justifyContent: 'center',
    borderRadius: scaleSize(6),
  },
  own: {borderTopRightRadius: 0},
  others: {
    borderTopLeftRadius: 0,
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: colours.line,
    backgroundColor: colours.white,
  },
  text: {fontSize: size, lineHeight: scaleSize(24), color: colours.title},
  place: {width: 1.4 * written, height: 0.8 * written},
  emoji: {position: 'absolute', bottom: -0.27 * written, width: 1.35 * written, height: 1.35 * written},
})
