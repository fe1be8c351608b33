import type {StyleProp, TextStyle} from 'react-native'
import {markWord} from '../text/marks'
import {colours} from './colours'
import {Text} from './Text'

/** A line in which each place where the word stands is coloured. */
export const MarkedText = ({text, word, style}: {text: string; word: string; style: StyleProp<TextStyle>}) => (
  <Text style={style} numberOfLines={1}>
    {markWord(text, word).map(({text: piece, marked}, place) => (
      <Text key={place} style={marked && marks}>
        {piece}
      </Text>
    ))}
  </Text>
)

const marks = {color: colours.main}
