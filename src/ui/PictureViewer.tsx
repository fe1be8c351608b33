import {useState} from 'react'
import {
  Animated,
  Dimensions,
  Image,
  PanResponder,
  ScrollView,
  StyleSheet,
  View,
  type GestureResponderEvent,
  type ImageSourcePropType,
} from 'react-native'

type Props = {
  pictures: {url: string}[]
  /** the one that is shown first */
  index: number
  /** for a picture that can't be loaded */
  failedPicture: ImageSourcePropType
}

/** Pictures full screen, one a page: swiped sideways, enlarged with two fingers or a double tap. */
export function PictureViewer({pictures, index, failedPicture}: Props) {
  const {width} = Dimensions.get('window')
  const [enlarged, setEnlarged] = useState(false)
  return (
    <ScrollView
      horizontal
      pagingEnabled
      scrollEnabled={!enlarged}
      showsHorizontalScrollIndicator={false}
      contentOffset={{x: index * width, y: 0}}
      style={styles.viewer}>
      {pictures.map(({url}, place) => (
        <View key={place} style={{width}}>
          <ZoomablePicture url={url} failedPicture={failedPicture} onEnlarged={setEnlarged} />
        </View>
      ))}
    </ScrollView>
  )
}

const largest = 4
const doubled = 2
const doubleTap = 300

type PictureProps = Pick<Props, 'failedPicture'> & {url: string; onEnlarged: (enlarged: boolean) => void}

function ZoomablePicture({url, failedPicture, onEnlarged}: PictureProps) {
  const [failed, setFailed] = useState(!url)
  const [zoom] = useState(createZoom)
  const [hands] = useState(() => zoom.hands(onEnlarged))
  return (
    <View style={styles.page} {...hands.panHandlers}>
      <Animated.View style={[styles.page, {transform: zoom.transform}]}>
        <Image
          source={failed ? failedPicture : {uri: url}}
          style={failed ? styles.failed : styles.picture}
          onError={() => setFailed(true)}
        />
      </Animated.View>
    </View>
  )
}

type Point = {x: number; y: number}

const fingers = ({nativeEvent: {touches}}: GestureResponderEvent): Point[] =>
  touches.map(({pageX, pageY}) => ({x: pageX, y: pageY}))

const distance = ([a, b]: Point[]): number => (a && b ? Math.hypot(a.x - b.x, a.y - b.y) : 0)

/** How large a picture is and where it lies, and the fingers that change that. */
function createZoom() {
  const scale = new Animated.Value(1)
  const place = new Animated.ValueXY()
  let size = 1
  let at = {x: 0, y: 0}
  let spread = 0
  let lastTap = 0

  function hands(onEnlarged: (enlarged: boolean) => void) {
    const resize = (next: number) => {
      size = Math.max(1, Math.min(largest, next))
      scale.setValue(size)
      onEnlarged(size > 1)
      if (size > 1) return
      at = {x: 0, y: 0}
      place.setValue(at)
    }
    return PanResponder.create({
      onStartShouldSetPanResponder: () => true,
      // A page that isn't enlarged is the list's to move, unless a second finger comes.
      onMoveShouldSetPanResponder: event => size > 1 || fingers(event).length > 1,
      onPanResponderTerminationRequest: () => size === 1 && spread === 0,
      onPanResponderGrant: () => {
        spread = 0
      },
      onPanResponderMove: (event, {dx, dy}) => {
        const now = distance(fingers(event))
        if (now > 0) {
          if (spread > 0) resize((size * now) / spread)
          spread = now
        } else if (size > 1) place.setValue({x: at.x + dx, y: at.y + dy})
      },
      onPanResponderRelease: (_event, {dx, dy}) => {
        const moved = Math.hypot(dx, dy) > 8
        if (moved && size > 1 && spread === 0) at = {x: at.x + dx, y: at.y + dy}
        if (moved || spread > 0) return
        const now = Date.now()
        if (now - lastTap < doubleTap) resize(size > 1 ? 1 : doubled)
        lastTap = now
      },
    })
  }

  return {hands, transform: [{translateX: place.x}, {translateY: place.y}, {scale}]}
}

const styles = StyleSheet.create({
  viewer: {flex: 1, backgroundColor: '#000000'},
  page: {flex: 1, alignItems: 'center', justifyContent: 'center'},
  picture: {width: '100%', height: '100%', resizeMode: 'contain'},
  failed: {width: 120, height: 120},
})
