import {Image, StyleSheet, View} from 'react-native'
import {colours} from '../../ui/colours'
import {inSquare} from '../../ui/pictures/storedPicture'
import {Pressable} from '../../ui/Press'
import {phoneDesign} from '../../ui/scale'
import {Text, textScale} from '../../ui/Text'
import {GroupImages} from '../assets/images'
import {CompImage} from '../Components/CompImage'
import {HeadImage} from '../Components/HeadImage'
import {contentOf, type Notice} from './notices'
import {PinnedBadge} from './PinnedBadge'

type Props = {notice: Notice; onPress: () => void; showReaders: () => void}

/** A notice in the list. What has to be signed doesn't show there what it says. */
export function NoticeCard({notice, onPress, showReaders}: Props) {
  const {userId, userName, createTime, top, readCount} = notice
  return (
    <View style={styles.card}>
      <Pressable touch="row" style={styles.notice} onPress={onPress}>
        <View style={styles.head}>
          <HeadImage userId={userId} userName={userName} size={32} radius={6} />
          <Text style={styles.author} numberOfLines={1}>
            {userName}
          </Text>
          {top === 1 && <PinnedBadge />}
          <Text style={styles.time}>{createTime}</Text>
        </View>
        {notice.sign ? <ToSign signed={notice.selfRead} /> : <Said notice={notice} />}
      </Pressable>
      <Pressable hitSlop={10} style={styles.readers} onPress={showReaders}>
        <Text style={styles.readersText}>{`${readCount}人已读`}</Text>
      </Pressable>
    </View>
  )
}

const ToSign = ({signed}: {signed: boolean}) => (
  <View style={styles.body}>
    <Text style={styles.word}>{signed ? '公告详情' : '签署公告方可阅读公告内容，请添加电子签名'}</Text>
    <Image source={signed ? GroupImages.ChatRoom.signName : GroupImages.ChatRoom.noSignName} style={styles.stamp} />
  </View>
)

function Said({notice}: {notice: Notice}) {
  const {word, pictures: [first] = []} = contentOf(notice) ?? {}
  return (
    <View style={styles.body}>
      <Text style={styles.word} numberOfLines={4}>
        {word}
      </Text>
      {first && <CompImage url={inSquare(first.url, 160)} style={styles.picture} />}
    </View>
  )
}

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  card: {
    marginVertical: scaleSize(6),
    marginHorizontal: scaleSize(12),
    borderRadius: scaleSize(12),
    backgroundColor: colours.white,
  },
  notice: {padding: scaleSize(16), paddingBottom: scaleSize(10)},
  // With large texts the time stands below.
  head: {flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center'},
  author: {
    flexShrink: 1,
    minWidth: scaleSize(42) * textScale(),
    // A long name stays beside its photograph.
    maxWidth: '60%',
    marginHorizontal: scaleSize(8),
    fontSize: scaleSize(14),
    fontWeight: 'bold',
    color: colours.title,
  },
  time: {marginLeft: 'auto', paddingLeft: scaleSize(8), fontSize: scaleSize(12), color: colours.content},
  body: {flexDirection: 'row', gap: scaleSize(12), marginTop: scaleSize(12)},
  word: {flex: 1, fontSize: scaleSize(15), lineHeight: scaleSize(22), color: colours.title},
  stamp: {width: scaleSize(80), height: scaleSize(80), marginTop: -scaleSize(8)},
  picture: {width: scaleSize(70), height: scaleSize(70), borderRadius: scaleSize(6), backgroundColor: colours.line},
  readers: {alignSelf: 'flex-start', marginLeft: scaleSize(16), marginBottom: scaleSize(12)},
  readersText: {fontSize: scaleSize(12), color: colours.main},
})
