import {useState} from 'react'
import {
  Animated,
  Dimensions,
  FlatList,
  Image,
  PanResponder,
  StyleSheet,
  View,
  useWindowDimensions,
  type GestureResponderEvent,
  type ImageSourcePropType,
} from 'react-native'
import {nativeDriver} from '../../device/host'
import {Busy} from '../Busy'
import {colours} from '../colours'
import {Pressable} from '../Press'

type Props = {
  pictures: {url: string}[]
  /** the one that is shown first */
  index: number
  /** for a picture that can't be loaded */
  failedPicture: ImageSourcePropType
  ground?: string
  /** a single tap, which only counts when no second one follows */
  onPress?: () => void
  onLongPress?: (url: string) => void
  /** another one is shown */
  onTurn?: (index: number) => void
}

/** Pictures full screen, one a page: swiped sideways, enlarged with two fingers or a double tap. */
export function PictureViewer({pictures, index, ground = colours.black, onTurn, ...picture}: Props) {
  const {width} = useWindowDimensions()
  const [enlarged, setEnlarged] = useState(false)
  return (
    <FlatList
      horizontal
      pagingEnabled
      scrollEnabled={!enlarged}
      showsHorizontalScrollIndicator={false}
      style={[styles.viewer, {backgroundColor: ground}]}
      scrollEventThrottle={32}
      onScroll={({nativeEvent}) => onTurn?.(Math.round(nativeEvent.contentOffset.x / width))}
      data={pictures}
      keyExtractor={(_picture, place) => String(place)}
      initialScrollIndex={index}
      getItemLayout={(_pictures, place) => ({index: place, length: width, offset: width * place})}
      initialNumToRender={1}
      windowSize={3}
      renderItem={({item}) => (
        <View style={{width}}>
          <ZoomablePicture {...picture} url={item.url} onEnlarged={setEnlarged} />
        </View>
      )}
    />
  )
}

type PictureProps = Pick<Props, 'failedPicture' | 'onPress' | 'onLongPress'> & {
  url: string
  onEnlarged: (enlarged: boolean) => void
}

function ZoomablePicture({url, failedPicture, onEnlarged, onPress, onLongPress}: PictureProps) {
  const [state, setState] = useState<'loading' | 'loaded' | 'failed'>(url ? 'loading' : 'failed')
  const [zoom] = useState(() => createZoom(onEnlarged))
  return (
    <View style={styles.page} {...zoom.panHandlers}>
      {state === 'loading' && (
        <View style={styles.waiting}>
          <Busy />
        </View>
      )}
      <Pressable
        touch="none"
        accessibilityRole="imagebutton"
        accessibilityLabel="图片"
        style={styles.page}
        onPress={event => zoom.tap(event, onPress)}
        onLongPress={() => onLongPress?.(url)}>
        <Animated.View style={[styles.page, {transform: zoom.transform}]}>
          {state === 'failed' ? (
            <Image source={failedPicture} style={styles.failed} />
          ) : (
            <Image
              source={{uri: url}}
              style={styles.picture}
              onLoad={() => setState('loaded')}
              onError={() => setState('failed')}
            />
          )}
        </Animated.View>
      </Pressable>
    </View>
  )
}

const largest = 4
const doubled = 2
const doubleTap = 300
const slightest = 4

type Point = {x: number; y: number}
/** Where the fingers are, from the middle of the window, and how far apart. */
type Grip = Point & {fingers: number; spread: number}

function fromMiddle(x: number, y: number): Point {
  const {width, height} = Dimensions.get('window')
  return {x: x - width / 2, y: y - height / 2}
}

function gripOf({nativeEvent: {touches}}: GestureResponderEvent): Grip {
  const [one, other = one] = touches
  if (!one || !other) return {fingers: 0, x: 0, y: 0, spread: 1}
  const middle = fromMiddle((one.pageX + other.pageX) / 2, (one.pageY + other.pageY) / 2)
  return {...middle, fingers: touches.length, spread: Math.hypot(one.pageX - other.pageX, one.pageY - other.pageY) || 1}
}

const within = (value: number, most: number): number => Math.max(-most, Math.min(most, value))

/** How large a picture is and where it lies, and the fingers that change that. */
function createZoom(onEnlarged: (enlarged: boolean) => void) {
  const scale = new Animated.Value(1)
  const place = new Animated.ValueXY()
  let size = 1
  let at: Point = {x: 0, y: 0}
  let last: Grip | undefined
  let lastTap = 0

  /** What lay under the fingers at `from` lies under them at `to`. The picture never leaves the window. */
  function resize(by: number, from: Point, to: Point): void {
    const next = Math.max(1, Math.min(largest, size * by))
    const grown = next / size
    const {width, height} = Dimensions.get('window')
    size = next
    at = {
      x: within(to.x + (at.x - from.x) * grown, (width * (size - 1)) / 2),
      y: within(to.y + (at.y - from.y) * grown, (height * (size - 1)) / 2),
    }
    onEnlarged(size > 1)
  }

  const {panHandlers} = PanResponder.create({
    // One finger turns the pages, unless the picture is enlarged.
    onStartShouldSetPanResponder: event => gripOf(event).fingers > 1,
    onMoveShouldSetPanResponder: (event, {dx, dy}) => gripOf(event).fingers > 1 || (size > 1 && Math.hypot(dx, dy) > slightest),
    onPanResponderTerminationRequest: () => false,
    onPanResponderGrant: () => {
      last = undefined
    },
    onPanResponderMove: event => {
      const grip = gripOf(event)
      if (last?.fingers === grip.fingers) {
        resize(grip.spread / last.spread, last, grip)
        scale.setValue(size)
        place.setValue(at)
      }
      last = grip
    },
  })

  function tap({nativeEvent: {pageX, pageY}}: GestureResponderEvent, single?: () => void): void {
    const now = Date.now()
    const second = now - lastTap < doubleTap
    lastTap = second ? 0 : now
    if (!second) {
      setTimeout(() => lastTap === now && single?.(), doubleTap)
      return
    }
    const tapped = fromMiddle(pageX, pageY)
    resize(size > 1 ? 1 / size : doubled, tapped, tapped)
    const quickly = {duration: 160, useNativeDriver: nativeDriver}
    Animated.parallel([
      Animated.timing(scale, {toValue: size, ...quickly}),
      Animated.timing(place, {toValue: at, ...quickly}),
    ]).start()
  }

  return {panHandlers, tap, transform: [{translateX: place.x}, {translateY: place.y}, {scale}]}
}

const styles = StyleSheet.create({
  viewer: {flex: 1},
  page: {flex: 1, width: '100%', alignItems: 'center', justifyContent: 'center'},
  waiting: {position: 'absolute'},
  picture: {width: '100%', height: '100%', resizeMode: 'contain'},
  failed: {width: 120, height: 120},
})
