import {useEffect, useState} from 'react'
import {ActivityIndicator, Image, StyleSheet, View, type StyleProp, type ViewStyle} from 'react-native'
import {localAddress} from '../../device/files'
import {openOnHost} from '../../hostpage/openOnHost'
import {fileSize, fitInto} from '../../text/sizes'
import {duration} from '../../text/times'
import {colours, faded} from '../../ui/colours'
import {firstFrameOf} from '../../ui/pictures/storedPicture'
import {Pressable} from '../../ui/Press'
import {phoneDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {CircleImages} from '../Assets/images'
import type {VideoParam} from '../records'
import {CircleMedia} from '../session'

type Props = {
  VideoParam: VideoParam
  /** the drawn size; fitted to the screen when missing */
  width?: number
  height?: number
  style?: StyleProp<ViewStyle>
  /** a tap plays the video in the host */
  isPreview?: boolean
  onPress?: () => void
}

const {scaleSize, screenW} = phoneDesign
const highest = 400

/** The size of a video in a box of a width; a video that doesn't know its size counts as that wide and high. */
export const videoSize = (boxWidth: number, {width, height}: VideoParam) =>
  fitInto({width: boxWidth, height: highest}, {width: width || boxWidth, height: height || boxWidth})

/** A video as a still picture, with its size and length. */
export function CircleVideoView({VideoParam: video, width, height, style, isPreview, onPress}: Props) {
  const fitted = videoSize(screenW - scaleSize(32), video)
  const still = video.headImage ? localAddress(video.headImage) : firstFrameOf(video.url)
  const play = () => openOnHost('CircleModule', 'prevVideoJs', video.url)
  const ready = video.progress === 100
  const [lost, setLost] = useState(false)
  useEffect(() => (lost ? CircleMedia.onLineBack(() => setLost(false)) : undefined), [lost])

  return (
    <View style={[styles.frame, {width: width || fitted.width, height: height || fitted.height}, style]}>
      {ready && (
        <Pressable
          touch="none"
          accessibilityLabel="播放视频"
          style={StyleSheet.absoluteFill}
          onPress={isPreview ? play : onPress}>
          {!lost && <Image source={{uri: still}} style={styles.still} onError={() => setLost(true)} />}
          <View style={[StyleSheet.absoluteFill, styles.middle]}>
            <Image source={CircleImages.videoMaxPlay} style={styles.play} />
          </View>
        </Pressable>
      )}
      <View style={styles.strip}>
        <Text style={styles.note}>{fileSize(video.size)}</Text>
        <Text style={styles.note}>{duration(video.duration || 0)}</Text>
      </View>
      {!ready && (
        <View style={styles.busy}>
          <ActivityIndicator size="large" color={colours.white} />
        </View>
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  frame: {backgroundColor: colours.black, borderRadius: scaleSize(8), overflow: 'hidden'},
  still: {width: '100%', height: '100%', backgroundColor: colours.black},
  middle: {alignItems: 'center', justifyContent: 'center'},
  play: {width: scaleSize(60), height: scaleSize(60)},
  strip: {
    position: 'absolute',
    right: 0,
    bottom: 0,
    left: 0,
    flexDirection: 'row',
    justifyContent: 'space-between',
    padding: scaleSize(6),
    pointerEvents: 'none',
  },
  note: {fontSize: scaleSize(10), color: colours.white},
  busy: {
    position: 'absolute',
    bottom: 0,
    left: 0,
    width: scaleSize(100),
    height: scaleSize(178),
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: faded(colours.title, 0.5),
    pointerEvents: 'none',
  },
})
