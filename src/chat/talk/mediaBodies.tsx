import {useState} from 'react'
import {ActivityIndicator, Image, StyleSheet, View, type ImageSourcePropType} from 'react-native'
import {numberOf, textOf} from '../../text/json'
import {fileSize, fitInto} from '../../text/sizes'
import {duration} from '../../text/times'
import {colours, faded} from '../../ui/colours'
import {firstFrameOf} from '../../ui/pictures/storedPicture'
import {phoneDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {pictureBox} from '../content'
import {ChatImages} from '../images'
import {useChat} from '../room'

type Props = {
  content: Record<string, unknown>
  /** in per cent, while it is being uploaded */
  progress: number
}

const {ppt, doc, pdf, rar, xls, unknownFile, imgFailed} = ChatImages.ChatWindow

const isStored = (address: string): boolean => address.startsWith('http')

const Waiting = () => (
  <View style={[StyleSheet.absoluteFill, styles.waiting]}>
    <ActivityIndicator size="large" color={colours.white} />
  </View>
)

export function PictureBody({content, progress}: Props) {
  const [lost, setLost] = useState<string>()
  const isConnected = useChat(({connection}) => connection === 'connected')
  const [wasConnected, setWasConnected] = useState(isConnected)
  if (isConnected !== wasConnected) {
    setWasConnected(isConnected)
    // The line is back, and may bring it now.
    if (isConnected) setLost(undefined)
  }
  const url = textOf(content.url)
  const named = {width: numberOf(content.showWidth) || 100, height: numberOf(content.showHeight) || 100}
  const size = fitInto(pictureBox, named)
  const uri = isStored(url) ? `${url}?x-oss-process=image/resize,h_150,w_150/format,png` : url
  return (
    <View style={[styles.picture, {width: scaleSize(size.width), height: scaleSize(size.height)}]}>
      {lost === uri ? (
        <Image source={imgFailed} accessibilityLabel="图片消息" style={styles.kind} />
      ) : (
        <Image
          source={{uri}}
          accessibilityLabel="图片消息"
          resizeMode="cover"
          fadeDuration={0}
          style={StyleSheet.absoluteFill}
          onError={() => setLost(uri)}
        />
      )}
      {progress < 100 && <Waiting />}
    </View>
  )
}

export function VideoBody({content, progress}: Props) {
  const url = textOf(content.url)
  return (
    <View style={styles.video}>
      {progress < 100 ? (
        <Waiting />
      ) : (
        <>
          {isStored(url) && <Image source={{uri: firstFrameOf(url)}} resizeMode="cover" style={StyleSheet.absoluteFill} />}
          <Image source={ChatImages.ChatWindow.videoMaxPlay} accessibilityLabel="播放视频" style={styles.play} />
        </>
      )}
      <View style={styles.strip}>
        <Text style={styles.figure}>{fileSize(numberOf(content.size))}</Text>
        <Text style={styles.figure}>{duration(numberOf(content.duration))}</Text>
      </View>
    </View>
  )
}

/** By the kind that the sender names. */
const kinds: Record<string, ImageSourcePropType> = {'': imgFailed, ppt, pptx: ppt, doc, docx: doc, pdf, rar, xls, xlsx: xls}

export function FileBody({content, progress}: Props) {
  return (
    <View style={styles.file}>
      <Image source={kinds[textOf(content.type)] ?? unknownFile} style={styles.kind} />
      <View style={styles.about}>
        <Text style={styles.name} numberOfLines={2}>
          {textOf(content.name)}
        </Text>
        {progress < 100 ? (
          <View style={styles.track}>
            <View style={[styles.sent, {width: `${progress}%`}]} />
          </View>
        ) : (
          <Text style={styles.size}>{fileSize(numberOf(content.size))}</Text>
        )}
      </View>
    </View>
  )
}

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  waiting: {alignItems: 'center', justifyContent: 'center', backgroundColor: faded(colours.title, 0.5)},
  picture: {
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: scaleSize(6),
    overflow: 'hidden',
    backgroundColor: colours.line,
  },
  video: {
    width: scaleSize(100),
    height: scaleSize(178),
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: scaleSize(6),
    overflow: 'hidden',
    backgroundColor: colours.black,
  },
  play: {width: scaleSize(32), height: scaleSize(32)},
  strip: {
    position: 'absolute',
    right: scaleSize(6),
    bottom: scaleSize(4),
    left: scaleSize(6),
    flexDirection: 'row',
    justifyContent: 'space-between',
  },
  figure: {fontSize: scaleSize(10), color: colours.white},
  file: {
    width: scaleSize(238),
    minHeight: scaleSize(80),
    flexDirection: 'row',
    alignItems: 'center',
    gap: scaleSize(12),
    padding: scaleSize(12),
    borderRadius: scaleSize(6),
    backgroundColor: colours.white,
  },
  kind: {width: scaleSize(40), height: scaleSize(40)},
  about: {flex: 1, gap: scaleSize(6)},
  name: {fontSize: scaleSize(14), lineHeight: scaleSize(19), color: colours.title},
  size: {fontSize: scaleSize(12), color: colours.content},
  track: {width: scaleSize(146), height: scaleSize(4), borderRadius: 2, backgroundColor: colours.line},
  sent: {height: scaleSize(4), borderRadius: 2, backgroundColor: colours.main},
})
