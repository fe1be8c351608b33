import {components, type Launchable} from './components.ts'
import {$, element, icon} from './dom.ts'

/* The phone's home screen: every component that the packages offer to a host. */

const badges = new Map<string, HTMLElement>()

export function drawHome(open: (component: Launchable) => void): void {
  for (const [heading, {colour, list}] of Object.entries(components)) {
    const apps = list.map(component => {
      const badge = element('b', {hidden: true})
      badges.set(component.name, badge)
      return element(
        'button',
        {className: 'app', title: component.name, onclick: () => open(component)},
        icon(component.icon),
        component.label,
        badge,
      )
    })
    const group = element('div', {className: 'apps'}, ...apps)
    group.style.setProperty('--tile', colour)
    $('#home').append(element('h2', {textContent: heading}), group)
  }
  tick()
  setInterval(tick, 10_000)
}

function tick(): void {
  const now = new Date()
  const time = now.toTimeString().slice(0, 5)
  $('#clock').textContent = time
  $('#home time').textContent = time
  $('#home .date').textContent = now.toLocaleDateString('zh-CN', {month: 'long', day: 'numeric', weekday: 'long'})
}

/** The number on a component's icon; 0 takes it away. */
export function setBadge(component: string, count: number): void {
  const badge = badges.get(component)
  if (badge) Object.assign(badge, {textContent: count > 99 ? '99+' : String(count), hidden: !count})
}
