import type {ViewStyle} from 'react-native'

/** For a list that scrolls, and for what it holds. */
export const scrolling: {list?: ViewStyle; content?: ViewStyle} = {}
