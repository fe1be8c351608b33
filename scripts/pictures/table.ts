export type Picture = {
  /** in the design's units; a number is a square */
  size: number | [width: number, height: number]
  icon?: string
  /** one of the coloured set in place of an icon */
  emoji?: string
  weight?: 'regular' | 'bold' | 'fill' | 'duotone' | 'light' | 'thin'
  colour?: string
  /** how much of the picture the icon takes */
  fill?: number
  /** how far the icon stands right of and below the middle */
  shift?: [x: number, y: number]
  /** drawn behind and over the icon, as SVG in the picture's units */
  ground?: string
  over?: string
}

/** A picture's file, without density; "png" unless it says otherwise -> what it shows. */
export type Table = Record<string, Picture>

export const colours = {
  blue: '#3770EB',
  dark: '#353739',
  grey: '#7F848B',
  light: '#B4B8BE',
  red: '#F85757',
  amber: '#FFA21A',
  white: '#FFFFFF',
}

const disc = (x: number, y: number, r: number, colour: string): string =>
  `<circle cx="${x}" cy="${y}" r="${r}" fill="${colour}"/>`

/** The quiet drawings where there is nothing else to show. */
export const blank = (icon: string, colour = '#7FA2F0'): Picture => ({
  size: [190, 161],
  icon,
  weight: 'duotone',
  colour,
  fill: 0.5,
  ground:
    '<ellipse cx="95" cy="138" rx="58" ry="7" fill="#E3E7EF"/>' +
    disc(95, 78, 58, '#EBF0FB') +
    disc(34, 44, 6, '#DCE5FA') +
    disc(158, 34, 4, '#DCE5FA') +
    disc(166, 98, 8, '#E3EAFB'),
})

/** Fills the place of a photo that is on its way or lost, whatever the place's shape. */
export const cell = (icon: string, colour: string): Picture => ({
  size: [190, 161],
  icon,
  colour,
  fill: 0.34,
  ground: '<rect width="190" height="161" fill="#F0F2F5"/>',
})

export const onDisc = (icon: string, size: number, ground: string, colour = colours.white, fill = 0.56): Picture => ({
  size,
  icon,
  weight: 'bold',
  colour,
  fill,
  ground: disc(size / 2, size / 2, size / 2, ground),
})

/** A white icon on a coloured tile. */
export const onTile = (icon: string, size: number, from: string, to: string): Picture => ({
  size,
  icon,
  weight: 'fill',
  colour: colours.white,
  fill: 0.6,
  ground:
    `<defs><linearGradient id="g" x1="0" y1="0" x2="0" y2="1"><stop stop-color="${from}"/>` +
    `<stop offset="1" stop-color="${to}"/></linearGradient></defs>` +
    `<rect width="${size}" height="${size}" rx="${size * 0.28}" fill="url(#g)"/>`,
})

/** A place for somebody, in a dashed frame. */
export const place = (icon: string): Picture => ({
  size: 48,
  icon,
  weight: 'bold',
  colour: colours.light,
  fill: 0.42,
  ground: `<rect x="0.75" y="0.75" width="46.5" height="46.5" rx="7" fill="${colours.white}" stroke="${colours.light}" stroke-dasharray="4 3"/>`,
})
