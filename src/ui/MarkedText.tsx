import type {TextProps} from 'react-native'
import {markWord} from '../text/marks'
import {colours} from './colours'
import {Text} from './Text'

/** A text in which each place where the word stands is coloured. */
export const MarkedText = ({text, word, ...props}: TextProps & {text: string; word: string}) => (
  <Text {...props}>
    {markWord(text, word).map(({text: piece, marked}, place) => (
      <Text key={place} style={marked && marks}>
        {piece}
      </Text>
    ))}
  </Text>
)

const marks = {color: colours.main}
