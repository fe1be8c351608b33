import type {RefreshControlProps} from 'react-native'
import {RefreshControl} from '../../device/refresh'
import {colours} from '../colours'

/** The sign over a list that is pulled down to be loaded anew. */
export const Refresh = (pull: RefreshControlProps) => (
  <RefreshControl colors={[colours.main]} progressBackgroundColor={colours.white} {...pull} />
)
