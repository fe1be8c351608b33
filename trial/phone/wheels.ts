/** A mouse turns a wheel of the app as a finger does. */
export function turnWheels({contentDocument}: HTMLIFrameElement): void {
  const frame = contentDocument!
  let turned: {list: Element; from: number; top: number} | undefined

  frame.addEventListener('mousedown', ({target, clientY}) => {
    const wheel = (target as Element).closest('[role=slider]')
    const list =
      wheel &&
      [...wheel.querySelectorAll('*')].find(one => one.scrollHeight > one.clientHeight + 1 && one.contains(target as Element))
    if (list) turned = {list, from: clientY, top: list.scrollTop}
  })
  frame.addEventListener('mousemove', event => {
    if (!turned) return
    event.preventDefault()
    turned.list.scrollTop = turned.top + turned.from - event.clientY
  })
  frame.addEventListener('mouseup', ({clientY}) => {
    const moved = turned && Math.abs(clientY - turned.from) > 5
    turned = undefined
    if (!moved) return
    // What lies under the mouse now wasn't chosen by a click.
    const stop = (event: Event) => event.stopPropagation()
    frame.addEventListener('click', stop, true)
    setTimeout(() => frame.removeEventListener('click', stop, true))
  })
}
