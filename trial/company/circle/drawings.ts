import sharp from 'sharp'
import {seeded, type Random} from '../random.ts'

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
    for (let x = 0; x <= 1200; x += 200)
      path += ` Q${x + 100} ${base - random.between(20, 170)} ${x + 200} ${base + random.between(-30, 40)}`
    return `<path d="${path} V900Z" fill="${colour}"/>`
  })
  return `<rect width="1200" height="900" fill="${sky}"/>${sun}${ranges.join('')}`
}

function skyline(random: Random, [sky, haze, near, far, dark]: string[]): string {
  let towers = ''
  for (const [colour, base, width] of [
    [haze, 380, 110],
    [near, 470, 140],
    [far, 580, 170],
  ] as const) {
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

/** Somebody seen from behind, or from the front with a smile. */
function person(x: number, y: number, size: number, shirt: string, random: Random, front = false): string {
  const [hair, skin] = [random.pick(['#2B2320', '#3C2A21', '#1E1B24']), '#F3CBAE']
  const long = random.chance(0.5)
    ? `<rect x="${x - size * 0.52}" y="${y - size * 0.2}" width="${size * 1.04}" height="${size * 0.95}" rx="${size * 0.3}" fill="${hair}"/>`
    : ''
  const face = front
    ? `<circle cx="${x}" cy="${y + size * 0.1}" r="${size * 0.42}" fill="${skin}"/><path d="M${x - size * 0.16} ${y + size * 0.22}q${size * 0.16} ${size * 0.16} ${size * 0.32} 0" stroke="#B5655A" stroke-width="${size * 0.06}" fill="none" stroke-linecap="round"/>`
    : ''
  return `${front ? long : ''}<path d="M${x - size} ${y + size * 2.6}q0-${size * 2} ${size}-${size * 2}t${size} ${size * 2}z" fill="${shirt}"/>
    <circle cx="${x}" cy="${y}" r="${size * 0.52}" fill="${hair}"/>${face}${front ? '' : long}`
}

const shirts = ['#3770EB', '#F2B544', '#2A9D8F', '#D9776B', '#F1F3F7', '#5C4B8A']

function meeting(random: Random, [wall, light, middle, deep, dark]: string[]): string {
  let line = 'M330 430'
  for (let x = 400; x <= 870; x += 78) line += ` L${x} ${430 - (x - 330) * 0.35 - random.between(-40, 40)}`
  const heads = Array.from({length: 5}, (_, at) =>
    person(130 + at * 235 + random.between(-20, 20), 640 + (at % 2) * 40, 92, random.pick(shirts), random),
  )
  return `<rect width="1200" height="900" fill="${wall}"/><rect y="700" width="1200" height="200" fill="${light}"/>
    <rect x="240" y="90" width="720" height="430" rx="14" fill="${dark}"/><rect x="258" y="108" width="684" height="394" fill="#FFFFFF"/>
    <rect x="310" y="145" width="260" height="24" rx="6" fill="${deep}"/><rect x="310" y="185" width="170" height="14" rx="6" fill="${light}"/>
    <path d="M310 220V460H890" fill="none" stroke="#C9CED8" stroke-width="5"/><path d="${line}" fill="none" stroke="${middle}" stroke-width="12" stroke-linejoin="round"/>
    ${heads.join('')}`
}

function court(random: Random, [sky, light]: string[]): string {
  const x = random.between(250, 800)
  const ball = [x + random.between(-190, 190), random.between(120, 240)]
  const players = [x - 180, x + 40, x + 250].map((at, place) => person(at, 520 + place * 30, 62, shirts[place % 2]!, random))
  return `<rect width="1200" height="900" fill="${sky}"/><rect y="430" width="1200" height="470" fill="#D98E4F"/>
    <path d="M0 560H1200M${x} 430V900" stroke="#FFF3E0" stroke-width="9"/><ellipse cx="${x}" cy="690" rx="230" ry="90" fill="none" stroke="#FFF3E0" stroke-width="9"/>
    <rect x="${x - 8}" y="250" width="16" height="200" fill="#5B6472"/><rect x="${x - 120}" y="90" width="240" height="170" rx="8" fill="#FFFFFF" stroke="${light}" stroke-width="10"/>
    <rect x="${x - 45}" y="160" width="90" height="66" fill="none" stroke="#D9493A" stroke-width="7"/><path d="M${x - 48} 250h96l-16 74h-64z" fill="#FFFFFF" opacity="0.75"/>
    <ellipse cx="${x}" cy="250" rx="52" ry="11" fill="none" stroke="#D9493A" stroke-width="9"/><circle cx="${ball[0]}" cy="${ball[1]}" r="36" fill="#E8742C"/>
    <path d="M${ball[0]! - 36} ${ball[1]}h72M${ball[0]} ${ball[1]! - 36}v72" stroke="#7A3B17" stroke-width="4"/>${players.join('')}`
}

function plants(random: Random, [wall, light, middle]: string[]): string {
  const pots = [280, 620, 940].map(x => {
    const top = random.between(280, 400)
    const leaves = Array.from({length: 11}, () => {
      const [at, up] = [random.between(-120, 120), random.between(0, 250)]
      return `<ellipse cx="${x + at}" cy="${top + up}" rx="62" ry="26" transform="rotate(${random.between(-70, 70)} ${x + at} ${top + up})" fill="${random.pick(['#3F8F5B', '#5BAA6B', '#2F7350', '#86C28B'])}"/>`
    })
    const bloom = random.pick(['#F2849E', '#F6C445', '#E4573D', '#B58AD9'])
    const flowers = Array.from({length: random.between(0, 6)}, () => {
      const [cx, cy] = [x + random.between(-110, 110), top + random.between(-40, 190)]
      return `<circle cx="${cx}" cy="${cy}" r="25" fill="${bloom}"/><circle cx="${cx}" cy="${cy}" r="9" fill="#FFF3C4"/>`
    })
    return `<path d="M${x} 620V${top}" stroke="#3F7A4E" stroke-width="12"/>${leaves.join('')}${flowers.join('')}
      <path d="M${x - 95} 560h190l-26 170h-138z" fill="${random.pick(['#C9784E', '#F4F1EA', '#6C8EA4'])}"/>`
  })
  return `<rect width="1200" height="900" fill="${wall}"/><rect x="90" y="50" width="1020" height="610" rx="10" fill="#EAF6FC"/>
    <path d="M600 50V660M90 330H1110" stroke="#FFFFFF" stroke-width="18"/><rect y="728" width="1200" height="172" fill="${middle}"/><rect y="716" width="1200" height="20" fill="${light}"/>${pots.join('')}`
}

function team(random: Random, palette: string[]): string {
  const rows = [0, 1].flatMap(row =>
    Array.from({length: 5 + row}, (_, at) =>
      person(190 + at * 200 - row * 90, 420 + row * 170 + random.between(-15, 15), 84, random.pick(shirts), random, true),
    ),
  )
  return `${random.chance(0.6) ? hills(random, palette) : skyline(random, palette)}${rows.join('')}`
}

const scenes = {hills, city: skyline, desk, food: table, meeting, court, plants, team}
const subjects = Object.keys(scenes) as (keyof typeof scenes)[]

/** The number of a photograph that shows a subject. */
export const sceneOf = (subject: keyof typeof scenes, which: number): number =>
  which * subjects.length + subjects.indexOf(subject)

const asPicture = (content: string, width: number, height: number): Buffer =>
  Buffer.from(`<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 1200 900"
    preserveAspectRatio="xMidYMid slice">${content}</svg>`)

export const drawingSize = (number: number): {width: number; height: number} =>
  [
    {width: 1200, height: 900},
    {width: 900, height: 1200},
    {width: 1200, height: 800},
  ][number % 3]!

/** One of the company's photographs, by its number. */
export function drawScene(number: number): Promise<Buffer> {
  const random = seeded(number)
  const {width, height} = drawingSize(number)
  const subject = number % subjects.length
  const palette = palettes[(subject + Math.floor(number / subjects.length)) % palettes.length]!
  const content = scenes[subjects[subject]!](random, palette)
  return sharp(asPicture(content, width, height))
    .jpeg({quality: 82})
    .toBuffer()
}

/** A colleague's portrait, by their number, with long hair or short. */
export function drawPortrait(number: number, long: boolean): Promise<Buffer> {
  const random = seeded(number * 31)
  const ground = random.pick(['#CFE3F7', '#FCE3D2', '#DDF0DD', '#EADCF5', '#FFF0C9'])
  const hair = random.pick(['#2B2320', '#3C2A21', '#1E1B24', '#4A342B'])
  const shirt = random.pick(['#3770EB', '#2F3E5C', '#D9776B', '#2A9D8F', '#F1F3F7'])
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
