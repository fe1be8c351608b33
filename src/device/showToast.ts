import {call} from './host'

/** A toast of the host's own, which stays when the page closes. */
export const showToast = (text: string): void => call('ToastExample', 'show', text)
