import type {ImageSourcePropType} from 'react-native'

/** Pictures by name. To ask for a name that isn't among them is a mistake that the compiler finds. */
export const pictures = <Name extends string>(all: Record<Name, ImageSourcePropType>) => all
