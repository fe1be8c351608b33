import {useState} from 'react'
import {Image, type ImageStyle, type StyleProp} from 'react-native'
import {GroupImages} from '../assets/images'

/** A picture from the network, or a sign in its place that it can't be loaded. */
export function CompImage({url, style}: {url: string; style?: StyleProp<ImageStyle>}) {
  const [lost, setLost] = useState<string>()
  const found = url !== '' && url !== lost
  return <Image source={found ? {uri: url} : GroupImages.Common.errorImage} style={style} onError={() => setLost(url)} />
}
