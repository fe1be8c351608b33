/* Small helpers to make the phone's own parts. */

export const $ = <Found extends HTMLElement>(selector: string): Found => document.querySelector<Found>(selector)!

export function element<Tag extends keyof HTMLElementTagNameMap>(
  tag: Tag,
  properties: Partial<HTMLElementTagNameMap[Tag]> = {},
  ...children: (Node | string)[]
): HTMLElementTagNameMap[Tag] {
  const made = Object.assign(document.createElement(tag), properties)
  made.append(...children)
  return made
}

/** A picture of the icon set, in the colour of the text around it. */
export function icon(name: string): HTMLElement {
  const made = element('span', {className: 'icon'})
  made.style.setProperty('--icon', `url(/icons/${name}-fill.svg)`)
  return made
}
