import {call} from './host'

/** for how long the host shows a message, in ms */
const stands = 2000
let said = {text: '', time: 0}

/**
 * A toast of the host's own, which stays when the page closes. It shows one after the other, so the same isn't said again
 * meanwhile. Several of the host's modules can show one.
 */
export function showToast(text: string, module = 'ToastExample'): void {
  const time = Date.now()
  if (text === said.text && Math.abs(time - said.time) < stands) return
  said = {text, time}
  call(module, 'show', text)
}
