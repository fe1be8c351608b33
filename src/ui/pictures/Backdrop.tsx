import {Image, StyleSheet, type ImageSourcePropType} from 'react-native'

/** A picture stretched behind the rest of the view that it is the first child of. */
export const Backdrop = ({source}: {source: ImageSourcePropType}) => (
  <Image source={source} resizeMode="stretch" style={styles.whole} />
)

const styles = StyleSheet.create({whole: {position: 'absolute', top: 0, left: 0, width: '100%', height: '100%'}})
