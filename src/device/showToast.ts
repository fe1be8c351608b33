import {call} from './host'

/** for how long the host shows a message, in ms */
const stands = 2000
let said = {text: '', time: 0}

/** A toast of the host's own, which stays when the page closes. It shows one after the other, so the same isn't said again meanwhile. */
export function showToast(text: string): void {
  const time = Date.now()
  if (text === said.text && Math.abs(time - said.time) < stands) return
  said = {text, time}
  call('ToastExample', 'show', text)
}
