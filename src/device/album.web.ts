import type * as Phone from './album'

export const savePicture: typeof Phone.savePicture = async address => {
  const reply = await fetch(address)
  if (!reply.ok) throw new Error(`status ${reply.status}`)
  const url = URL.createObjectURL(await reply.blob())
  const name = decodeURIComponent(new URL(address, location.href).pathname.split('/').pop() ?? '')
  Object.assign(document.createElement('a'), {href: url, download: name}).click()
  setTimeout(() => URL.revokeObjectURL(url), 10_000)
}
