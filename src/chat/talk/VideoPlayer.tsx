import {useRef, useState, type ReactNode} from 'react'
import {Animated, Image, StyleSheet, useWindowDimensions, View, type ImageSourcePropType} from 'react-native'
import {Video, type VideoHandle} from '../../device/video'
import {duration} from '../../text/times'
import {AskAgain} from '../../ui/Blank'
import {Busy} from '../../ui/Busy'
import {colours, faded} from '../../ui/colours'
import {MenuSheet} from '../../ui/overlays/menu'
import {useOverlays} from '../../ui/overlays/overlays'
import {Pressable} from '../../ui/Press'
import {phoneDesign} from '../../ui/scale'
import {SeekBar} from '../../ui/SeekBar'
import {Text} from '../../ui/Text'
import {useGlide} from '../../ui/useGlide'
import {ChatImages} from '../images'

/** `play(address)`: a film, full screen. */
export function usePlayer(): (address: string) => void {
  const overlays = useOverlays()
  return address =>
    void overlays.open({
      side: 'centre',
      ground: 'clear',
      fills: true,
      draw: close => <VideoPlayer address={address} close={close} />,
    })
}

function VideoPlayer({address, close}: {address: string; close: () => void}) {
  const {width} = useWindowDimensions()
  const overlays = useOverlays()
  const video = useRef<VideoHandle>(null)
  const [playing, setPlaying] = useState(false)
  const [length, setLength] = useState<number>()
  const [time, setTime] = useState(0)
  const [controls, setControls] = useState(true)
  const [tries, setTries] = useState(1)
  const [failed, setFailed] = useState(false)
  const hasEnded = length !== undefined && time >= length

  function seek(to: number): void {
    video.current?.seek(to)
    setTime(to)
    setPlaying(true)
  }

  /** The film waits while its place is looked for. */
  function look(at: number): void {
    setPlaying(false)
    setTime(at)
  }

  function toggle(): void {
    if (hasEnded) seek(0)
    else setPlaying(!playing)
  }

  function tryAgain(): void {
    setFailed(false)
    setLength(undefined)
    setTries(tries + 1)
  }

  // "保存视频" does nothing yet; only "取消" closes the sheet.
  const offerMore = () =>
    void overlays.open({draw: closeMenu => <MenuSheet names={['保存视频']} onPick={() => undefined} onCancel={closeMenu} />})

  const {videoCloseWhite, videoMore, videoMinPlay, videoStop} = ChatImages.ChatWindow
  return (
    <View style={[styles.player, {width}]}>
      <Pressable touch="none" accessibilityLabel="视频" style={StyleSheet.absoluteFill} onPress={() => setControls(!controls)}>
        <Video
          key={tries}
          ref={video}
          address={address}
          playing={playing}
          onLength={seconds => {
            setLength(seconds)
            setPlaying(true)
          }}
          onTime={setTime}
          onEnd={() => {
            setPlaying(false)
            setTime(length ?? 0)
          }}
          onFail={() => setFailed(true)}
        />
      </Pressable>
      {(length === undefined || failed) && (
        <View style={styles.waiting}>{failed ? <AskAgain onPress={tryAgain} /> : <Busy />}</View>
      )}
      <Fading shown={controls} style={styles.head}>
        <Control label="关闭视频" icon={videoCloseWhite} onPress={close} />
        <Control label="更多" icon={videoMore} onPress={offerMore} />
      </Fading>
      <Fading shown={controls} style={styles.foot}>
        <Control label={playing ? '暂停' : '播放'} icon={playing ? videoStop : videoMinPlay} onPress={toggle} />
        <Text style={styles.time}>{duration(time * 1000)}</Text>
        <SeekBar label="进度" value={time} max={length ?? 0} onHold={look} onSeek={seek} />
        <Text style={styles.time}>{duration((length ?? 0) * 1000)}</Text>
      </Fading>
    </View>
  )
}

function Fading({shown, style, children}: {shown: boolean; style: object; children: ReactNode}) {
  const opacity = useGlide(shown ? 1 : 0, 500)
  return <Animated.View style={[style, {opacity, pointerEvents: shown ? 'auto' : 'none'}]}>{children}</Animated.View>
}

const Control = ({label, icon, onPress}: {label: string; icon: ImageSourcePropType; onPress: () => void}) => (
  <Pressable accessibilityLabel={label} hitSlop={10} onPress={onPress}>
    <Image source={icon} style={styles.icon} />
  </Pressable>
)

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  player: {flex: 1, backgroundColor: colours.black},
  waiting: {...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center', pointerEvents: 'box-none'},
  head: {
    position: 'absolute',
    top: 0,
    right: 0,
    left: 0,
    height: scaleSize(82),
    flexDirection: 'row',
    alignItems: 'flex-end',
    justifyContent: 'space-between',
    paddingHorizontal: scaleSize(16),
    paddingBottom: scaleSize(10),
    backgroundImage: `linear-gradient(to bottom, ${faded(colours.black, 0.4)}, ${faded(colours.black, 0)})`,
  },
  foot: {
    position: 'absolute',
    right: 0,
    bottom: 0,
    left: 0,
    height: scaleSize(48),
    flexDirection: 'row',
    alignItems: 'center',
    gap: scaleSize(12),
    paddingHorizontal: scaleSize(16),
    backgroundImage: `linear-gradient(to bottom, ${faded(colours.black, 0)}, ${faded(colours.black, 0.4)})`,
  },
  icon: {width: scaleSize(30), height: scaleSize(30)},
  time: {minWidth: scaleSize(38), textAlign: 'center', fontSize: scaleSize(13), color: colours.white},
})
