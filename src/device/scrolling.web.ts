import type {ViewStyle} from 'react-native'
import type * as Phone from './scrolling'

// In a list that is a flex box, a browser lays out all rows anew as soon as one changes.
export const scrolling: typeof Phone.scrolling = {
  list: {display: 'block'} as unknown as ViewStyle,
  content: {minHeight: '100%'},
}
