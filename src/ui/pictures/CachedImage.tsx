import {useEffect, useState, type ReactNode} from 'react'
import {Image, StyleSheet, type ImageProps, type ImageSourcePropType} from 'react-native'
import type {MediaStore} from '../../device/mediaMap'
import {isNetworkAddress} from '../../text/names'
import {colours} from '../colours'

export type PictureSource = ImageSourcePropType | {uri?: string | null}

type Props = Omit<ImageProps, 'source'> & {
  source?: PictureSource
  media: MediaStore
  /** for a source that names no picture */
  emptyPicture: ImageSourcePropType
  failedPicture: ImageSourcePropType
  /** stands there until it has come, in place of a plain ground */
  waiting?: ReactNode
}

type Loaded = {address: string; local?: string}

let arrived: (() => void)[] = []

/** Pictures that arrive one after the other are drawn at once: each drawing costs a list a frame. */
function drawTogether(draw: () => void): void {
  arrived.push(draw)
  if (arrived.length > 1) return
  setTimeout(() => {
    const all = arrived
    arrived = []
    all.forEach(one => one())
  }, 30)
}

/**
 * Draws a picture from the device. One on the network is loaded once, and then kept there. Until it has come a plain
 * ground stands in its place.
 */
export function CachedImage({source, media, emptyPicture, failedPicture, waiting, style, ...image}: Props) {
  const address = addressOf(source)
  const remote = address !== undefined && isNetworkAddress(address)
  const [loaded, setLoaded] = useState<Loaded>()
  const [lost, setLost] = useState<string>()
  const current = loaded?.address === address ? loaded : undefined
  const local = current ? current.local : remote ? media.find(address) : undefined

  const wasLost = lost === address
  const failed = current !== undefined && !current.local
  const [tries, setTries] = useState(1)
  useEffect(() => (failed ? media.onLineBack(() => setTries(count => count + 1)) : undefined), [failed, media])
  useEffect(() => {
    // At first a copy is drawn right away. Later on another picture may have loaded what this one has missed.
    if (!remote || (tries === 1 && media.find(address))) return
    let shown = true
    // What stands around the picture is drawn first.
    const start = setTimeout(() => {
      media.fetch(address).then(
        copy => drawTogether(() => shown && setLoaded({address, local: copy})),
        // After a server's answer it isn't the line: a full device may have no room for a copy. Once only, or a picture that is
        // gone would blink with each answer.
        () => drawTogether(() => shown && setLoaded({address, local: tries === 2 ? address : undefined})),
      )
    })
    return () => {
      shown = false
      clearTimeout(start)
    }
  }, [address, remote, media, wasLost, tries])

  // A copy can vanish from the device, and a full one may have kept nothing of it: it is forgotten, loaded again once, and
  // at last drawn from the network.
  const reload = () => {
    if (!remote || !local) return
    media.drop(address)
    if (local === address) setLoaded({address})
    else if (wasLost) setLoaded({address, local: address})
    else setLost(address)
  }

  const builtIn = address === undefined && source ? (source as ImageSourcePropType) : emptyPicture
  const drawn = remote ? (local ? {uri: local} : current && failedPicture) : builtIn
  if (!drawn && waiting) return waiting
  return (
    <Image
      fadeDuration={0}
      resizeMethod="resize"
      {...image}
      style={drawn ? style : [styles.ground, style]}
      source={drawn}
      onError={reload}
    />
  )
}

function addressOf(source: PictureSource | undefined): string | undefined {
  if (typeof source !== 'object' || Array.isArray(source)) return undefined
  return 'uri' in source ? (source.uri ?? '') : undefined
}

const styles = StyleSheet.create({ground: {backgroundColor: colours.line}})
