import type {ReactNode} from 'react'
import type {ImageProps, ImageStyle, StyleProp} from 'react-native'
import {CachedImage, type PictureSource} from '../../ui/pictures/CachedImage'
import {phoneDesign} from '../../ui/scale'
import {CircleImages} from '../Assets/images'
import {CircleMedia} from '../session'

export function CircleCachedImage(image: Omit<ImageProps, 'source'> & {source?: PictureSource; waiting?: ReactNode}) {
  return (
    <CachedImage
      {...image}
      media={CircleMedia}
      emptyPicture={CircleImages.imageloading}
      failedPicture={CircleImages.fail_image}
    />
  )
}

type SizedImage = {
  url: PictureSource
  width: number
  height: number
  radius?: number
  marginLeft?: number
  marginRight?: number
  style?: StyleProp<ImageStyle>
  waiting?: ReactNode
}

/** A cached image whose sizes are design units. */
export function CircleImage({url, width, height, radius = 0, marginLeft = 0, marginRight = 0, style, waiting}: SizedImage) {
  const {scaleSize} = phoneDesign
  const size = {
    width: scaleSize(width),
    height: scaleSize(height),
    borderRadius: scaleSize(radius),
    marginLeft: scaleSize(marginLeft),
    marginRight: scaleSize(marginRight),
  }
  return <CircleCachedImage source={url} waiting={waiting} style={[size, style]} />
}
