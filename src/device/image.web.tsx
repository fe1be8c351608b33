import type {ImageErrorEvent, ImageProps, ImageResizeMode, ImageStyle} from 'react-native'
import createElement from 'react-native-web/dist/exports/createElement'
import Drawn from 'react-native-web/dist/exports/Image'
import StyleSheet from 'react-native-web/dist/exports/StyleSheet'

const fits: Partial<Record<ImageResizeMode, string>> = {cover: 'cover', contain: 'contain', stretch: 'fill'}

/** Where no picture is, or a lost one, a browser draws a frame or a sign of its own. */
const nothing = 'data:image/gif;base64,R0lGODlhAQABAIAAAAAAAP///yH5BAEAAAAALAAAAAABAAEAAAIBRAA7'

/**
 * The browser's own picture, in place of React Native's. react-native-web makes one of three elements and loads it by
 * itself, which costs long lists their frames. It still draws what is tinted or blurred, tells when it has loaded, or fills
 * a space of any size.
 */
function Image({fadeDuration: _fade, resizeMethod: _method, ...image}: ImageProps) {
  const {source, style, resizeMode, accessibilityLabel, onError, ...more} = image
  const asset = source ? Drawn.resolveAssetSource(source) : undefined
  const {width, height, resizeMode: styled} = {...asset, ...(StyleSheet.flatten(style) as ImageStyle | undefined)}
  const objectFit = fits[resizeMode ?? styled ?? 'cover']
  if (!objectFit || !width || !height || Object.keys(more).length > 0) return <Drawn {...image} />
  return createElement('img', {
    src: asset?.uri || nothing,
    alt: '',
    accessibilityLabel,
    draggable: false,
    onError: (event: ImageErrorEvent) => {
      const picture = event.currentTarget as unknown as HTMLImageElement
      picture.src = nothing
      onError?.(event)
    },
    style: [styles.image, {width, height}, style, {objectFit}],
  })
}

const styles = StyleSheet.create({
  image: {position: 'relative', zIndex: 0, flexShrink: 0, boxSizing: 'border-box'},
})

const {getSize, prefetch, resolveAssetSource} = Drawn

export default Object.assign(Image, {getSize, prefetch, resolveAssetSource})
