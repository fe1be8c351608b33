/* What the host shows over the app's pages. */

const host = document.querySelector<HTMLElement>('#host')!

/** The viewers that are open, the top one last. The back key closes that one first. */
const open: (() => void)[] = []

export const closeTopViewer = (): boolean => {
  const close = open.pop()
  close?.()
  return close !== undefined
}

export const closeViewers = (): void => {
  while (closeTopViewer());
  host.replaceChildren()
}

function element<Tag extends keyof HTMLElementTagNameMap>(
  tag: Tag,
  properties: Partial<HTMLElementTagNameMap[Tag]> = {},
  ...children: (Node | string)[]
): HTMLElementTagNameMap[Tag] {
  const made = Object.assign(document.createElement(tag), properties)
  made.append(...children)
  return made
}

function cover(className: string, ...children: Node[]): {view: HTMLElement; close: () => void} {
  const view = element('div', {className: `cover ${className}`}, ...children)
  const remove = () => view.remove()
  host.append(view)
  open.push(remove)
  const close = () => {
    remove()
    open.splice(open.indexOf(remove), 1)
  }
  return {view, close}
}

export function toast(text: string): void {
  const message = element('div', {className: 'toast', textContent: text})
  message.setAttribute('role', 'status')
  host.append(message)
  setTimeout(() => message.remove(), 2000)
}

/** Pictures full screen; a tap at an edge turns the page, one in the middle closes. */
export function showPictures(pictures: {originUrl: string}[], index: number): void {
  const picture = element('img', {alt: ''})
  const count = element('div', {className: 'count'})
  let shown = index
  const show = (at: number) => {
    shown = Math.max(0, Math.min(pictures.length - 1, at))
    picture.src = pictures[shown]?.originUrl ?? ''
    count.textContent = `${shown + 1} / ${pictures.length}`
  }
  const turn = (by: number, label: string, side: 'left' | 'right') => {
    const button = element('button', {className: 'turn', ariaLabel: label, onclick: () => show(shown + by)})
    button.style[side] = '0'
    return button
  }
  const {close} = cover('pictures', picture, count, turn(-1, '上一张', 'left'), turn(1, '下一张', 'right'))
  picture.onclick = close
  show(index)
}

export function playVideo(address: string): void {
  const video = element('video', {src: address, controls: true, autoplay: true, loop: true, muted: true})
  const {close} = cover('video', video, element('button', {className: 'count', textContent: '关闭', onclick: () => close()}))
  video.parentElement!.querySelector('button')!.style.pointerEvents = 'auto'
}

export type Picked = {url: string; width: number; height: number}

const album = Array.from({length: 24}, (_, at) => at + 1)
const sizes = [[1200, 900], [900, 1200], [1200, 800]] as const

/** The phone's album: pictures to pick, up to `most`. */
export function pickPictures(most: number, done: (pictures: Picked[]) => void): void {
  let picked: number[] = []
  const finish = element('button', {textContent: '完成', disabled: true})
  const grid = element('div', {className: 'grid'})
  const buttons = album.map(number => {
    const mark = element('i')
    const button = element(
      'button',
      {ariaLabel: `照片${number}`},
      element('img', {src: `/storage/scenes/${number}.jpg?x-oss-process=image/resize,h_240,w_240`, alt: ''}),
      mark,
    )
    button.onclick = () => {
      if (picked.includes(number)) picked = picked.filter(other => other !== number)
      else if (picked.length < most) picked = [...picked, number]
      else toast(`最多选择${most}张`)
      draw()
    }
    return {number, button, mark}
  })
  const draw = () => {
    for (const {number, button, mark} of buttons) {
      const place = picked.indexOf(number) + 1
      button.className = place ? 'picked' : ''
      mark.textContent = place ? String(place) : ''
    }
    finish.disabled = picked.length === 0
    finish.textContent = picked.length ? `完成(${picked.length}/${most})` : '完成'
  }
  grid.append(...buttons.map(({button}) => button))
  const cancel = element('button', {textContent: '取消'})
  const {close} = cover('album', element('header', {}, cancel, element('b', {textContent: '相册'}), finish), grid)
  cancel.onclick = close
  finish.onclick = () => {
    close()
    done(
      picked.map(number => {
        const [width, height] = sizes[number % 3]!
        return {url: `/storage/scenes/${number}.jpg`, width, height}
      }),
    )
  }
}

export type PickedVideo = Picked & {headImage: string; orientation: string; size: string; duration: string}

export function pickVideo(done: (video: PickedVideo) => void): void {
  const video = element('button', {ariaLabel: '视频1'}, element('img', {src: '/storage/clip.jpg', alt: ''}))
  const cancel = element('button', {textContent: '取消'})
  const header = element('header', {}, cancel, element('b', {textContent: '视频'}), element('span'))
  const {close} = cover('album', header, element('div', {className: 'grid'}, video))
  cancel.onclick = close
  video.onclick = () => {
    close()
    done({
      url: '/storage/clip.mp4',
      width: 360,
      height: 640,
      headImage: '/storage/clip.jpg',
      orientation: '0',
      size: '18534',
      duration: '6000',
    })
  }
}
