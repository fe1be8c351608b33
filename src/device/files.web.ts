import type * as Phone from './files'

export const download: typeof Phone.download = async address => {
  const reply = await fetch(address)
  if (reply.status !== 200) throw new Error(`status ${reply.status}`)
  return URL.createObjectURL(await reply.blob())
}

export const filePart: typeof Phone.filePart = async ({uri, name, type}) =>
  new File([await (await fetch(uri)).blob()], name, {type})

export const localAddress: typeof Phone.localAddress = path => path
