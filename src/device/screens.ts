import type {NavigationContainerRef, ParamListBase} from '@react-navigation/native'

/** Lets the trial phone see and open any screen of the page that has a tag. A real phone never does. */
export function offerScreens(_tag: unknown, _navigator: NavigationContainerRef<ParamListBase> | null): void {}
