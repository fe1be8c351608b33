import sharp from 'sharp'
import {templates} from './templates.ts'

const colours = ['#3770EB', '#12A989', '#F58A1F', '#7357E0', '#E2575C', '#1F9BD1']

/** The picture of a template: its first letter on a coloured tile. */
export function drawTemplate(at: number): Promise<Buffer> {
  const svg =
    `<svg xmlns="http://www.w3.org/2000/svg" width="120" height="120"><rect width="120" height="120" rx="30" fill="${colours[at % colours.length]}"/>` +
    `<text x="60" y="80" text-anchor="middle" font-size="56" font-weight="bold" fill="#FFFFFF" font-family="sans-serif">${templates[at]?.name[0] ?? '审'}</text></svg>`
  return sharp(Buffer.from(svg)).png().toBuffer()
}
