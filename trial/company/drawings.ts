import sharp from 'sharp'
import {seeded, type Random} from './random.ts'

/* The company's photographs are drawn: nothing has to be fetched or kept. */

const palettes = [
  ['#FDE7C8', '#F6B38A', '#D9776B', '#7A5C83', '#3E4A6B'],
  ['#DDF1F7', '#A9D6E5', '#61A5C2', '#2A6F97', '#013A63'],
  ['#F4F1DE', '#E9C46A', '#8AB17D', '#2A9D8F', '#264653'],
  ['#FFE5EC', '#FFB3C6', '#FB6F92', '#8E4A7B', '#3D2C5E'],
  ['#E8F5E1', '#B7E4C7', '#74C69D', '#2D6A4F', '#1B4332'],
  ['#FFF3D6', '#FFD37A', '#F7A440', '#C85C3C', '#5B2A3C'],
]

function hills(random: Random, [sky, ...land]: string[]): string {
  const sun = `<circle cx="${random.between(200, 900)}" cy="${random.between(150, 330)}" r="${random.between(50, 90)}" fill="#FFF7E0" opacity="0.9"/>`
  const ranges = land.map((colour, depth) => {
    const base = 330 + depth * 130
    let path = `M0 900 V${base}`
    for (let x = 0; x <= 1200; x += 200) path += ` Q${x + 100} ${base - random.between(20, 170)} ${x + 200} ${base + random.between(-30, 40)}`
    return `<path d="${path} V900Z" fill="${colour}"/>`
  })
  return `<rect width="1200" height="900" fill="${sky}"/>${sun}${ranges.join('')}`
}

function skyline(random: Random, [sky, haze, near, far, dark]: string[]): string {
  let towers = ''
  for (const [colour, base, width] of [[haze, 380, 110], [near, 470, 140], [far, 580, 170]] as const) {
    for (let x = -20; x < 1200; x += width + random.between(0, 24)) {
      const top = base - random.between(0, 220)
      towers += `<rect x="${x}" y="${top}" width="${width}" height="900" fill="${colour}"/>`
      for (let y = top + 30; y < 760; y += 46) {
        for (let w = 18; w < width - 20; w += 34) {
          if (random.chance(0.45)) towers += `<rect x="${x + w}" y="${y}" width="16" height="22" fill="#FFF4C9" opacity="0.55"/>`
        }
      }
    }
  }
  return `<rect width="1200" height="900" fill="${sky}"/>${towers}<rect y="800" width="1200" height="100" fill="${dark}"/>`
}

function desk(random: Random, [wall, light, middle, deep, dark]: string[]): string {
  const bars = Array.from({length: 7}, (_, at) => {
    const height = random.between(50, 190)
    return `<rect x="${420 + at * 52}" y="${520 - height}" width="32" height="${height}" rx="5" fill="${at % 3 ? middle : deep}"/>`
  })
  return `<rect width="1200" height="900" fill="${wall}"/><rect x="70" y="90" width="210" height="270" rx="8" fill="${light}"/>
    <path d="M70 300l70-80 60 60 40-40 40 60v60H70z" fill="${middle}"/>
    <rect x="360" y="230" width="480" height="340" rx="18" fill="${dark}"/><rect x="380" y="250" width="440" height="300" rx="6" fill="#FFFFFF"/>
    ${bars.join('')}<rect x="560" y="570" width="80" height="60" fill="${dark}"/><rect y="650" width="1200" height="250" fill="${deep}"/>
    <rect x="470" y="625" width="260" height="18" rx="9" fill="${dark}"/><rect x="930" y="540" width="90" height="110" rx="14" fill="${light}"/>
    <path d="M1018 565q50 5 50 34t-50 36" fill="none" stroke="${light}" stroke-width="14"/>
    <circle cx="180" cy="560" r="78" fill="#74A57F"/><circle cx="240" cy="520" r="58" fill="#8FBF96"/><path d="M130 600h130l-18 90h-94z" fill="#C98B5E"/>`
}

function table(random: Random, [cloth, light, middle, deep]: string[]): string {
  const dishes = Array.from({length: 7}, (_, at) => {
    const [x, y, r] = [170 + (at % 4) * 290 + random.between(-30, 30), 240 + Math.floor(at / 4) * 390, random.between(95, 135)]
    const food = Array.from({length: 9}, () => {
      const colour = random.pick(['#D94F3D', '#F2B544', '#6BA368', '#B5651D', '#F3E1B6'])
      return `<circle cx="${x + random.between(-r / 2, r / 2)}" cy="${y + random.between(-r / 2, r / 2)}" r="${random.between(14, 34)}" fill="${colour}"/>`
    })
    return `<circle cx="${x}" cy="${y + 8}" r="${r}" fill="#000000" opacity="0.12"/><circle cx="${x}" cy="${y}" r="${r}" fill="#FFFFFF"/>
      <circle cx="${x}" cy="${y}" r="${r - 18}" fill="${light}"/>${food.join('')}`
  })
  return `<rect width="1200" height="900" fill="${deep}"/><rect x="40" y="40" width="1120" height="820" rx="40" fill="${middle}"/>
    <rect x="70" y="70" width="1060" height="760" rx="30" fill="${cloth}" opacity="0.5"/>${dishes.join('')}`
}

const scenes = [hills, skyline, desk, hills, table, skyline]

const asPicture = (content: string, width: number, height: number): Buffer =>
  Buffer.from(`<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 1200 900"
    preserveAspectRatio="xMidYMid slice">${content}</svg>`)

export const drawingSize = (number: number): {width: number; height: number} =>
  [{width: 1200, height: 900}, {width: 900, height: 1200}, {width: 1200, height: 800}][number % 3]!

/** One of the company's photographs, by its number. */
export function drawScene(number: number): Promise<Buffer> {
  const random = seeded(number)
  const {width, height} = drawingSize(number)
  const content = scenes[number % scenes.length]!(random, palettes[random.below(palettes.length)]!)
  return sharp(asPicture(content, width, height)).jpeg({quality: 82}).toBuffer()
}

/** A colleague's portrait, by their number. */
export function drawPortrait(number: number): Promise<Buffer> {
  const random = seeded(number * 31)
  const ground = random.pick(['#CFE3F7', '#FCE3D2', '#DDF0DD', '#EADCF5', '#FFF0C9'])
  const hair = random.pick(['#2B2320', '#3C2A21', '#1E1B24', '#4A342B'])
  const shirt = random.pick(['#3770EB', '#2F3E5C', '#D9776B', '#2A9D8F', '#F1F3F7'])
  const long = random.chance(0.5)
  const back = long ? `<path d="M66 96q0-52 54-52t54 52v74H66z" fill="${hair}"/>` : ''
  const front = long
    ? `<path d="M78 100q2-44 42-44t42 44q-16-8-24-24-20 22-60 24z" fill="${hair}"/>`
    : `<path d="M76 98q-4-50 44-50t44 50q-8-6-10-20-38 4-62-8-10 8-16 28z" fill="${hair}"/>`
  return sharp(
    Buffer.from(`<svg xmlns="http://www.w3.org/2000/svg" width="240" height="240"><rect width="240" height="240" fill="${ground}"/>
      ${back}<path d="M36 240q4-66 84-66t84 66z" fill="${shirt}"/><rect x="102" y="140" width="36" height="44" rx="16" fill="#EDBE9C"/>
      <ellipse cx="120" cy="108" rx="42" ry="50" fill="#F6CFB2"/>${front}<circle cx="104" cy="110" r="4.5" fill="#2B2320"/>
      <circle cx="137" cy="110" r="4.5" fill="#2B2320"/><path d="M106 132q14 ${random.between(8, 14)} 28 0" fill="none" stroke="#B5655A"
      stroke-width="4" stroke-linecap="round"/></svg>`),
  )
    .png({palette: true})
    .toBuffer()
}
