// Draws the app's pictures from one icon set, at the three densities that a phone may have.
import {mkdir, readFile, writeFile} from 'node:fs/promises'
import {dirname, join} from 'node:path'
import sharp from 'sharp'
import {chat} from './pictures/chat.ts'
import {circle} from './pictures/circle.ts'
import {group} from './pictures/group.ts'
import {office} from './pictures/office.ts'
import type {Picture, Table} from './pictures/table.ts'

const root = join(import.meta.dirname, '..')
const icons = join(root, 'node_modules/@phosphor-icons/core/assets')

async function iconOf(name: string, weight: string): Promise<string> {
  const file = join(icons, weight, `${name}${weight === 'regular' ? '' : `-${weight}`}.svg`)
  const svg = await readFile(file, 'utf8')
  return svg.slice(svg.indexOf('>') + 1, svg.lastIndexOf('</svg>'))
}

const {icons: emojis} = JSON.parse(
  await readFile(join(root, 'node_modules/@iconify-json/fluent-emoji-flat/icons.json'), 'utf8'),
) as {icons: Record<string, {body: string}>}

function emojiOf(name: string): string {
  const emoji = emojis[name]
  if (!emoji) throw new Error(`no emoji is called ${name}`)
  return emoji.body
}

async function draw({size, icon, emoji, ground = '', over = '', ...look}: Picture): Promise<string> {
  const {weight = 'regular', colour = '#353739', fill = 0.9, shift: [right, down] = [0, 0]} = look
  const [width, height] = typeof size === 'number' ? [size, size] : size
  const side = Math.min(width, height) * fill
  const [x, y] = [(width - side) / 2 + right, (height - side) / 2 + down]
  const shape = icon
    ? `<svg x="${x}" y="${y}" width="${side}" height="${side}" viewBox="0 0 256 256" fill="${colour}"
        color="${colour}">${await iconOf(icon, weight)}</svg>`
    : emoji
      ? `<svg x="${x}" y="${y}" width="${side}" height="${side}" viewBox="0 0 32 32">${emojiOf(emoji)}</svg>`
      : ''
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">
    ${ground}${shape}${over}</svg>`
}

async function write(folder: string, table: Table): Promise<void> {
  for (const [file, picture] of Object.entries(table)) {
    const svg = Buffer.from(await draw(picture))
    const [, name, ending = 'png'] = /^(.*?)(?:\.(\w+))?$/.exec(file) ?? []
    for (const density of [1, 2, 3]) {
      const path = join(root, folder, `${name}${density === 1 ? '' : `@${density}x`}.${ending}`)
      await mkdir(dirname(path), {recursive: true})
      const image = sharp(svg, {density: 72 * density})
      // A palette makes files small, and gradients rough.
      const palette = !picture.ground?.includes('Gradient')
      const data = ending === 'jpg' ? image.jpeg({quality: 80}) : image.png({palette, dither: 0, effort: 10})
      await writeFile(path, await data.toBuffer())
    }
  }
}

await write('src/Circle/Assets/image', circle)
await write('src/ui/Assets/office', office)
await write('src/Group/assets/Image', group)
await write('src/chat/Assets', chat)
