import {$, element, icon} from './dom.ts'

/* What the host shows over the app's pages. */

const host = $('#host')

/** The viewers that are open, the top one last. The back key closes that one first. */
let open: HTMLElement[] = []

let covers = (_covered: boolean): void => {}
/** Hears when a viewer comes over the app's pages, and when the last one has gone. */
export const onCover = (hear: typeof covers): void => void (covers = hear)

function close(view: HTMLElement): void {
  view.remove()
  open = open.filter(other => other !== view)
  if (open.length === 0) covers(false)
}

export function closeTopViewer(): boolean {
  const top = open.at(-1)
  if (top) close(top)
  return top !== undefined
}

export function closeViewers(): void {
  while (closeTopViewer());
  $('#toasts').replaceChildren()
}

function cover(className: string, ...children: Node[]): HTMLElement {
  const view = element('div', {className: `cover ${className}`}, ...children)
  host.append(view)
  open.push(view)
  if (open.length === 1) covers(true)
  return view
}

/** A small round button, named for readers and tests. */
function round(name: string, ariaLabel: string, onclick: () => void): HTMLButtonElement {
  return element('button', {className: 'round', ariaLabel, onclick}, icon(name))
}

export function toast(text: string): void {
  const message = element('div', {textContent: text})
  message.setAttribute('role', 'status')
  $('#toasts').append(message)
  setTimeout(() => message.remove(), 2000)
}

/** Pictures full screen. A swipe or an arrow turns to the next one, a tap closes. */
export function showPictures(pictures: {originUrl: string}[], index: number): void {
  const images = pictures.map(({originUrl}) => element('img', {src: originUrl, alt: ''}))
  const row = element('div', {className: 'row'}, ...images)
  const count = element('div', {className: 'count'})
  let shown = 0
  const move = (by: number) => (row.style.transform = `translateX(calc(${-100 * shown}% + ${by}px))`)
  const show = (at: number) => {
    shown = Math.max(0, Math.min(pictures.length - 1, at))
    count.textContent = `${shown + 1} / ${pictures.length}`
    before.hidden = shown === 0
    after.hidden = shown === pictures.length - 1
    move(0)
    showWaiting()
  }
  const before = round('caret-left', '上一张', () => show(shown - 1))
  const after = round('caret-right', '下一张', () => show(shown + 1))
  const view = cover('pictures', row, count, before, after)
  const showWaiting = () => view.classList.toggle('waiting', !images[shown]!.complete)
  for (const image of images) image.onload = image.onerror = showWaiting

  let from: number | undefined
  row.ondragstart = () => false
  row.onpointerdown = ({clientX, pointerId}) => {
    from = clientX
    row.setPointerCapture(pointerId)
  }
  row.onpointermove = ({clientX}) => {
    if (from !== undefined) move(clientX - from)
  }
  row.onpointerup = ({clientX}) => {
    const by = clientX - (from ?? clientX)
    from = undefined
    if (Math.abs(by) < 6) close(view)
    else show(Math.abs(by) < 50 ? shown : shown - Math.sign(by))
  }
  show(index)
}

export function playVideo(address: string): void {
  const video = element('video', {src: address, controls: true, autoplay: true, loop: true, muted: true})
  const view = cover(
    'video',
    video,
    round('caret-left', '关闭', () => close(view)),
  )
}

/** A file in a viewer of its own. */
export function showFile(name: string, address: string): void {
  if (/\.(jpe?g|png)$/i.test(name)) return showPictures([{originUrl: address}], 0)
  const back = element('button', {textContent: '关闭', onclick: () => close(view)})
  const view = cover(
    'picker',
    element('header', {}, back, element('b', {textContent: name}), element('span')),
    element('iframe', {src: address}),
  )
}

const album = Array.from({length: 24}, (_, at) => at + 1)
const sizes = [
  [1200, 900],
  [900, 1200],
  [1200, 800],
] as const

export type Picked = {url: string; width: number; height: number}

const pictureOf = (number: number): Picked => {
  const [width, height] = sizes[number % 3]!
  return {url: `/storage/scenes/${number}.jpg`, width, height}
}

/** The phone's album: pictures to pick, up to `most`. */
export function pickPictures(most: number, done: (pictures: Picked[]) => void): void {
  let picked: number[] = []
  const tiles = album.map(number => {
    const mark = element('i')
    const picture = element('img', {src: `${pictureOf(number).url}?x-oss-process=image/resize,h_240,w_240`, alt: ''})
    const onclick = () => {
      if (picked.includes(number)) picked = picked.filter(other => other !== number)
      else if (picked.length < most) picked = [...picked, number]
      else toast(`最多选择${most}张`)
      draw()
    }
    return {number, mark, button: element('button', {ariaLabel: `照片${number}`, onclick}, picture, mark)}
  })
  const draw = () => {
    for (const {number, mark, button} of tiles) {
      const place = picked.indexOf(number) + 1
      button.className = place ? 'picked' : ''
      mark.textContent = place ? String(place) : ''
    }
    finish.disabled = picked.length === 0
    finish.textContent = picked.length ? `完成(${picked.length}/${most})` : '完成'
  }
  const finish = element('button', {className: 'finish'})
  finish.onclick = () => {
    close(view)
    done(picked.map(pictureOf))
  }
  const view = picker('相册', element('div', {className: 'grid'}, ...tiles.map(({button}) => button)), finish)
  draw()
}

/** A page of the host on which something is picked. */
function picker(title: string, content: Node, finish: Node = element('span')): HTMLElement {
  const cancel = element('button', {textContent: '取消', onclick: () => close(view)})
  const view = cover('picker', element('header', {}, cancel, element('b', {textContent: title}), finish), content)
  return view
}

export type PickedVideo = Picked & {headImage: string; orientation: string; size: string; duration: string}

const clip: PickedVideo = {
  url: '/storage/clip.mp4',
  width: 360,
  height: 640,
  headImage: '/storage/clip.jpg',
  orientation: '0',
  size: '18534',
  duration: '6000',
}

export function pickVideo(done: (video: PickedVideo) => void): void {
  const onclick = () => {
    close(view)
    done(clip)
  }
  const tile = element(
    'button',
    {ariaLabel: '视频1', onclick},
    element('img', {src: clip.headImage, alt: ''}),
    element('em', {textContent: '0:06'}),
  )
  const view = picker('视频', element('div', {className: 'grid'}, tile))
}

/** One of the host's own pages, in a few words. `finish` is what the user can do there. */
export function showPage(title: string, lines: readonly string[], finish?: [name: string, act: () => unknown]): void {
  const [name = '', act] = finish ?? []
  const onclick = () => {
    close(view)
    void act?.()
  }
  const view = picker(
    title,
    element('div', {className: 'lines'}, ...lines.map(line => element('p', {textContent: line}))),
    finish && element('button', {className: 'finish', textContent: name, onclick}),
  )
}

const files = ['季度总结.pdf', '会议纪要.txt', '报价单.csv']

export function pickFile(done: (file: {name: string; url: string}) => void): void {
  const rows = files.map(name =>
    element('button', {
      textContent: name,
      onclick() {
        close(view)
        done({name, url: `/storage/files/${encodeURIComponent(name)}`})
      },
    }),
  )
  const view = picker('文件', element('div', {className: 'files'}, ...rows))
}
