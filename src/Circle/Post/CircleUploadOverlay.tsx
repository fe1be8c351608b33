import {useState} from 'react'
import {ActivityIndicator, StyleSheet, View} from 'react-native'
import {colours, faded} from '../../ui/colours'
import {phoneDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {useTold} from '../events'

/** Shown while a post is published. With pictures it tells which of them is on its way. */
export function CircleUploadOverlay({hasPictures}: {hasPictures: boolean}) {
  const [num, setNum] = useState(1)
  useTold('ImageUpload', setNum)
  return (
    <View style={styles.box}>
      <ActivityIndicator size="large" color={colours.white} />
      <Text style={styles.text}>{hasPictures ? `上传第${num}张照片` : '上传中'}</Text>
    </View>
  )
}

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  box: {
    minWidth: scaleSize(140),
    padding: scaleSize(24),
    borderRadius: scaleSize(12),
    alignItems: 'center',
    backgroundColor: faded(colours.black, 0.75),
  },
  text: {marginTop: scaleSize(14), fontSize: scaleSize(14), fontWeight: 'bold', color: colours.white},
})
