import {Image, StyleSheet, View} from 'react-native'
import {openOnHost} from '../../hostpage/openOnHost'
import {colours, faded} from '../../ui/colours'
import {firstFrameOf} from '../../ui/pictures/storedPicture'
import {phoneDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {GroupImages} from '../assets/images'
import {MediaList} from './MediaList'
import {sizeOf, type Message} from './messages'

const Caption = ({message}: {message: Message}) => (
  <View style={styles.caption}>
    <Image source={GroupImages.Group.groupListVideo} style={styles.icon} />
    <Text style={styles.size}>{sizeOf(message)}</Text>
  </View>
)

export const GroupSerachVideo = () => (
  <MediaList
    title="视频"
    kind="films"
    thumbnail={firstFrameOf}
    caption={message => <Caption message={message} />}
    open={({file}) => openOnHost('ToastExample', 'prevVideoJs', file.url)}
  />
)

const {scaleSize, setSpText} = phoneDesign

const styles = StyleSheet.create({
  caption: {
    position: 'absolute',
    right: 0,
    bottom: 0,
    left: 0,
    flexDirection: 'row',
    justifyContent: 'flex-end',
    alignItems: 'center',
    gap: scaleSize(3),
    padding: scaleSize(3),
    backgroundColor: faded(colours.black, 0.35),
  },
  icon: {width: scaleSize(16), height: scaleSize(16)},
  size: {fontSize: setSpText(10), color: colours.white},
})
