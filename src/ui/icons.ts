import {pictures} from './pictures'

/** The pictures that more than one sub-app draws. Add one here when a second user appears. */
export const icons = pictures({
  back: require('./Assets/office/back_black.png'),
  close: require('./Assets/office/cancelCuiBan.png'),
  reset: require('./Assets/office/refresh.png'),
  nothing: require('./Assets/office/default_unnews.png'),
})
