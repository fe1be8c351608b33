import {hearBackKey} from './host'

/**
 * The newest listener is asked first, until one says that it has dealt with the key. Each registration is a function of
 * its own: the phone keeps an equal one only once, and React Compiler makes one of all that use nothing of their component.
 */
export const onBackKey = (listener: () => boolean): (() => void) => hearBackKey(() => listener())
