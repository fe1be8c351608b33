const units: [unit: string, bytes: number][] = [
  ['G', 1024 ** 3],
  ['M', 1024 ** 2],
  ['K', 1024],
]

/** The size in the largest unit of which the file holds more than one; not rounded. */
export function sizeInUnit(bytes: number): {size: number; unit: string} {
  const [unit, of] = units.find(([, step]) => bytes > step) ?? ['B', 1]
  return {size: bytes / of, unit}
}

/** "1.5 MB"; smaller files in KB. */
export const fileSize = (bytes = 0): string =>
  bytes > 1024 ** 2 ? `${(bytes / 1024 ** 2).toFixed(1)} MB` : `${(bytes / 1024).toFixed(1)} KB`

type Size = {width: number; height: number}

/** The size in which a picture is shown: its own where it is smaller than the box, else fitted into it. */
export function fitInto(box: Size, {width, height}: Size): Size {
  if (width < box.width && height < box.height) return {width, height}
  return box.width / box.height <= width / height
    ? {width: box.width, height: (box.width * height) / width}
    : {width: (box.height * width) / height, height: box.height}
}
