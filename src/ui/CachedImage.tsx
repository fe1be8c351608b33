import {useEffect, useState} from 'react'
import {Image, type ImageProps, type ImageSourcePropType} from 'react-native'
import type {MediaStore} from '../device/mediaMap'
import {isNetworkAddress} from '../text/names'

export type PictureSource = ImageSourcePropType | {uri?: string | null}

type Props = Omit<ImageProps, 'source'> & {
  source?: PictureSource
  media: MediaStore
  loadingPicture: ImageSourcePropType
  failedPicture: ImageSourcePropType
}

type Loaded = {address: string; local?: string}

/** Draws a picture from the device. One on the network is loaded once, and then kept there. */
export function CachedImage({source, media, loadingPicture, failedPicture, ...image}: Props) {
  const address = addressOf(source)
  const remote = address !== undefined && isNetworkAddress(address)
  const [loaded, setLoaded] = useState<Loaded>()
  const [lost, setLost] = useState<string>()
  const current = loaded?.address === address ? loaded : undefined
  const local = current ? current.local : remote ? media.find(address) : undefined

  const wasLost = lost === address
  useEffect(() => {
    if (!remote || media.find(address)) return
    let shown = true
    // What stands around the picture is drawn first.
    const start = setTimeout(() => {
      media.fetch(address).then(
        copy => shown && setLoaded({address, local: copy}),
        () => shown && setLoaded({address}),
      )
    })
    return () => {
      shown = false
      clearTimeout(start)
    }
  }, [address, remote, media, wasLost])

  // A copy can vanish from the device: it is forgotten, and loaded again once.
  const reload = () => {
    if (!remote || !local) return
    media.drop(address)
    if (wasLost) setLoaded({address})
    else setLost(address)
  }

  const drawn = !remote
    ? address === undefined && source ? (source as ImageSourcePropType) : loadingPicture
    : local ? {uri: local} : current ? failedPicture : loadingPicture
  return <Image fadeDuration={0} resizeMethod="resize" {...image} source={drawn} onError={reload} />
}

function addressOf(source: PictureSource | undefined): string | undefined {
  if (typeof source !== 'object' || Array.isArray(source)) return undefined
  return 'uri' in source ? (source.uri ?? '') : undefined
}
