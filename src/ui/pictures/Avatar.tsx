import {useState} from 'react'
import {Image} from 'react-native'
import {colours} from '../colours'
import {NameSquare} from './NameSquare'
import {inWidth} from './storedPicture'

type Props = {name: string | undefined; photo?: string | null; size: number; radius?: number}

/** Somebody's photograph, or the end of their name where there is none. */
export function Avatar({name, photo, size, radius}: Props) {
  const [lost, setLost] = useState<string>()
  const rounded = radius ?? size / 6
  if (!photo || photo === lost) {
    return <NameSquare name={name} size={size} radius={rounded} fontSize={size * 0.36} colour={colours.main} />
  }
  return (
    <Image
      source={{uri: inWidth(photo, 100)}}
      fadeDuration={0}
      style={{width: size, height: size, borderRadius: rounded, backgroundColor: colours.line}}
      onError={() => setLost(photo)}
    />
  )
}
