import {Image, StyleSheet} from 'react-native'
import {Pressable} from '../../ui/Press'
import {phoneDesign} from '../../ui/scale'
import {CircleImages} from '../Assets/images'
import {useCircleNavigation} from '../navigation'

/** Floats over a page with posts, `bottom` above its edge, and opens a new post. */
export function WriteButton({bottom}: {bottom: number}) {
  const navigation = useCircleNavigation()
  return (
    <Pressable accessibilityLabel="发说说" style={[styles.button, {bottom}]} onPress={() => navigation.navigate('TalkCreate')}>
      <Image source={CircleImages.edit} style={styles.picture} />
    </Pressable>
  )
}

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  button: {position: 'absolute', right: scaleSize(16)},
  picture: {width: scaleSize(60), height: scaleSize(60)},
})
