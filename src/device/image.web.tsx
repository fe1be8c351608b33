import type {ImageProps, ImageResizeMode, ImageStyle} from 'react-native'
import createElement from 'react-native-web/dist/exports/createElement'
import Drawn from 'react-native-web/dist/exports/Image'
import StyleSheet from 'react-native-web/dist/exports/StyleSheet'

const fits: Partial<Record<ImageResizeMode, string>> = {cover: 'cover', contain: 'contain', stretch: 'fill'}

/**
 * The browser's own picture, in place of React Native's. react-native-web makes one of three elements and loads it by
 * itself, which costs long lists their frames. It still draws what is tinted or blurred, or fills a space of any size.
 */
function Image({fadeDuration: _fade, resizeMethod: _method, ...image}: ImageProps) {
  const {source, style, resizeMode, accessibilityLabel, onLoad, onError, ...more} = image
  const asset = source ? Drawn.resolveAssetSource(source) : undefined
  const {width, height, resizeMode: styled} = {...asset, ...(StyleSheet.flatten(style) as ImageStyle | undefined)}
  const objectFit = fits[resizeMode ?? styled ?? 'cover']
  if (!objectFit || !width || !height || Object.keys(more).length > 0) return <Drawn {...image} />
  return createElement('img', {
    src: asset?.uri || undefined,
    alt: '',
    accessibilityLabel,
    draggable: false,
    onLoad,
    onError,
    style: [styles.image, {width, height}, style, {objectFit}],
  })
}

const styles = StyleSheet.create({
  image: {position: 'relative', zIndex: 0, flexShrink: 0, boxSizing: 'border-box'},
})

const {getSize, prefetch, resolveAssetSource} = Drawn

export default Object.assign(Image, {getSize, prefetch, resolveAssetSource})
