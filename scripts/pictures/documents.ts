import {colours, type Picture} from './table.ts'

/** Letters as strokes, so that a picture doesn't depend on the fonts of a machine: width and path, 10 high. */
const letters = {
  A: [8, 'M0 10L4 0L8 10M1.5 6.8H6.5'],
  D: [7, 'M0 0V10H2.5A4.5 5 0 0 0 2.5 0Z'],
  F: [6, 'M6 0H0V10M0 5H5'],
  P: [6.5, 'M0 10V0H3.5A3 3 0 0 1 3.5 6H0'],
  W: [12, 'M0 0L3 10L6 1.5L9 10L12 0'],
  X: [8, 'M0 0L8 10M8 0L0 10'],
  d: [6, 'M6 0V10M6 7A3 3 0 1 0 0 7A3 3 0 1 0 6 7'],
  i: [0, 'M0 4V10M0 0V0.1'],
  s: [5, 'M4.8 4.6C3.6 3.4 0.4 3.7 0.4 5.4C0.4 7.4 5 6.6 5 8.5C5 10.4 1.4 10.5 0 9.2'],
} satisfies Record<string, [width: number, path: string]>

type Letter = keyof typeof letters

function written(...text: Letter[]): string {
  const gap = 3.4
  const width = text.reduce((sum, letter) => sum + letters[letter][0] + gap, -gap)
  const scale = Math.min(1.15, 19 / width)
  let x = -width / 2
  const strokes = text.map(letter => {
    const [advance, path] = letters[letter]
    const stroke = `<path transform="translate(${x} -5)" d="${path}"/>`
    x += advance + gap
    return stroke
  })
  return (
    `<g transform="translate(20 24) scale(${scale})" fill="none" stroke="#FFFFFF" stroke-width="2.1" ` +
    `stroke-linecap="round" stroke-linejoin="round">${strokes.join('')}</g>`
  )
}

const lines = '<path d="M13.5 19H26.5M13.5 24.5H26.5M13.5 30H21" stroke="#FFFFFF" stroke-width="2.3" stroke-linecap="round"/>'
const zip =
  '<path d="M20 5V22" stroke="#FFFFFF" stroke-width="4" stroke-dasharray="2.4 2.2"/>' +
  '<rect x="16.6" y="23.5" width="6.8" height="8.5" rx="2" fill="none" stroke="#FFFFFF" stroke-width="2.3"/>'

const sheet = (colour: string, mark: Partial<Picture>): Picture => ({
  size: 40,
  colour: colours.white,
  fill: 0.42,
  shift: [0, 4],
  ground:
    `<path d="M10 2H24L34 12V34A4 4 0 0 1 30 38H10A4 4 0 0 1 6 34V6A4 4 0 0 1 10 2Z" fill="${colour}"/>` +
    '<path d="M24 2L34 12H27A3 3 0 0 1 24 9Z" fill="#FFFFFF" fill-opacity="0.5"/>',
  ...mark,
})

/** A coloured sheet for each kind of file. */
export const documents = {
  ai: sheet('#F28C28', {over: written('A', 'i')}),
  audio: sheet('#9B6BF2', {icon: 'music-note', weight: 'fill'}),
  excel: sheet('#2FA866', {over: written('X')}),
  pdf: sheet('#EB5151', {over: written('P', 'D', 'F')}),
  ppt: sheet('#F2784B', {over: written('P')}),
  psd: sheet('#2F9FD0', {over: written('P', 's')}),
  text: sheet('#7F92B2', {over: lines}),
  unknown: sheet('#A3ABB7', {icon: 'question-mark', weight: 'bold'}),
  video: sheet('#5A6BE0', {icon: 'play', weight: 'fill'}),
  word: sheet('#3B7BEB', {over: written('W')}),
  xd: sheet('#D957B6', {over: written('X', 'd')}),
  zip: sheet('#D9A21B', {over: zip}),
}
