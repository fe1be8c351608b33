import {use, useEffect, useState} from 'react'
import {Animated, Easing, StyleSheet, View} from 'react-native'
import {OpenConversation, picturesOf} from '../../chat/talk/pictures'
import {nativeDriver} from '../../device/host'
import {colours, faded} from '../../ui/colours'
import {PictureViewer} from '../../ui/pictures/PictureViewer'
import {phoneDesign} from '../../ui/scale'
import {CircleImages} from '../Assets/images'
import {useCircleParams} from '../navigation'

/** The pictures of a chat, beginning with that of one message. The work circle itself has no chat. */
export function CirclePreviewFile() {
  const {flowId} = useCircleParams<'PreviewFile'>() ?? {flowId: ''}
  const {pictures, index} = picturesOf(use(OpenConversation) ?? [], flowId)
  if (pictures.length > 0) {
    return <PictureViewer pictures={pictures} index={index} failedPicture={CircleImages.fail_image} />
  }
  return (
    <View style={styles.ground}>
      <Turning />
    </View>
  )
}

function Turning() {
  const [turn] = useState(() => new Animated.Value(0))
  useEffect(() => {
    const once = {toValue: 1, duration: 1000, easing: Easing.linear, useNativeDriver: nativeDriver}
    const turning = Animated.loop(Animated.timing(turn, once))
    turning.start()
    return () => turning.stop()
  }, [turn])
  const rotate = turn.interpolate({inputRange: [0, 1], outputRange: ['0deg', '360deg']})
  return <Animated.Image source={CircleImages.loading} style={[styles.loading, {transform: [{rotate}]}]} />
}

const size = phoneDesign.scaleSize(48)

const styles = StyleSheet.create({
  ground: {flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: faded(colours.black, 0.75)},
  loading: {width: size, height: size},
})
