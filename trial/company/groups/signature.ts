import sharp from 'sharp'
import {seeded} from '../random.ts'

/** A name as somebody writes it with a finger on a phone. */
export function drawSignature(number: number): Promise<Buffer> {
  const random = seeded(number + 5)
  let x = 40
  let path = `M${x} ${random.between(70, 110)}`
  while (x < 330) {
    const next = x + random.between(24, 52)
    path += ` C${x + 8} ${random.between(10, 60)} ${next + 12} ${random.between(110, 165)} ${next} ${random.between(50, 120)}`
    x = next
  }
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="400" height="180"><path d="${path}" fill="none" stroke="#1F2430"
    stroke-width="6" stroke-linecap="round" stroke-linejoin="round"/></svg>`
  return sharp(Buffer.from(svg)).png().toBuffer()
}
