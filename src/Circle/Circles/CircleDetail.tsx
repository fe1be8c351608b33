import {useState} from 'react'
import {Image, ScrollView, StyleSheet, View} from 'react-native'
import {useBack} from '../../hostpage/hooks'
import {colours} from '../../ui/colours'
import {Pressable} from '../../ui/Press'
import {phoneDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {CircleImages} from '../Assets/images'
import {CircleStore} from '../CircleStore'
import {CircleUtils} from '../CircleUtils'
import {CircleNavBar} from '../Components/CircleNavBar'
import {CircleTabBar} from '../Components/CircleTabBar'
import {CircleTextBar} from '../Components/CircleTextBar'
import {CircleCommonStyles} from '../Components/styles'
import {WriteButton} from '../Components/WriteButton'
import {useCircleParams} from '../navigation'

const topics = [1, 2, 3, 4, 5]

/** The page of one circle. Apart from its name the circle has sample content. */
export function CircleDetail() {
  const opened = useCircleParams<'CircleDetail'>()
  const back = useBack()
  const [{circleName, isJoin}] = useState(() => CircleStore.getCircleById(opened?.circleId))
  const [selectIndex, select] = useState(0)

  return (
    <View style={styles.screen}>
      <CircleNavBar showRight rightText="管理" goBack={back} />
      <ScrollView>
        <View style={styles.ground}>
          <Image source={CircleImages.imgBg} blurRadius={10} style={styles.blurred} />
        </View>
        <View style={styles.card}>
          <View style={styles.circle}>
            <Image source={CircleImages.imgBg} style={styles.picture} />
            <View>
              <Text style={CircleCommonStyles.mainText}>{circleName}</Text>
              <Text style={[CircleCommonStyles.minText, styles.owner]}>{circleName}·圈主</Text>
            </View>
          </View>
          <View style={styles.counters}>
            {['成员', '动态', '评论'].map(counted => (
              <View key={counted} style={styles.counter}>
                <Text style={CircleCommonStyles.largeText}>1284</Text>
                <Text style={CircleCommonStyles.minText}>{counted}</Text>
              </View>
            ))}
          </View>
          <View style={styles.notice}>
            <Image source={CircleImages.company} style={CircleCommonStyles.icon} />
            <Text style={styles.noticeText}>不得擅自发布代表的个人观点、意见的言论</Text>
          </View>
        </View>
        <CircleTextBar title="相关话题" />
        <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.topics}>
          {topics.map(topic => (
            <View key={topic} style={styles.topic}>
              <Image source={CircleImages.correct} style={CircleCommonStyles.icon} />
              <Text style={styles.topicText}>人工智能趋势</Text>
            </View>
          ))}
        </ScrollView>
        <CircleTabBar titleList={['全部', '热门', '最新']} selectIndex={selectIndex} onChangeIndex={select} />
      </ScrollView>
      <WriteButton bottom={scaleSize(100)} />
      {!isJoin && (
        <Pressable accessibilityLabel="加入圈子" style={styles.join} onPress={() => CircleUtils.showToast('待完善中~')}>
          <Image source={CircleImages.btnAdd} style={styles.joinPicture} />
        </Pressable>
      )}
    </View>
  )
}

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  screen: {flex: 1, backgroundColor: colours.screen},
  ground: {height: scaleSize(160), overflow: 'hidden'},
  // Larger than its frame: a blurred picture fades at its edges.
  blurred: {width: '100%', height: '100%', transform: [{scale: 1.2}]},
  card: {
    marginTop: -scaleSize(40),
    marginHorizontal: scaleSize(12),
    padding: scaleSize(16),
    borderRadius: scaleSize(12),
    backgroundColor: colours.white,
  },
  circle: {flexDirection: 'row', alignItems: 'center'},
  picture: {width: scaleSize(56), height: scaleSize(56), marginRight: scaleSize(12), borderRadius: scaleSize(8)},
  owner: {marginTop: scaleSize(4)},
  counters: {flexDirection: 'row', marginVertical: scaleSize(16)},
  counter: {flex: 1, alignItems: 'center'},
  notice: {
    flexDirection: 'row',
    alignItems: 'center',
    padding: scaleSize(8),
    borderRadius: scaleSize(8),
    backgroundColor: colours.screen,
  },
  noticeText: {flex: 1, marginLeft: scaleSize(8), fontSize: scaleSize(12), color: colours.content},
  topics: {paddingHorizontal: scaleSize(12), gap: scaleSize(10)},
  topic: {
    flexDirection: 'row',
    alignItems: 'center',
    padding: scaleSize(10),
    borderRadius: scaleSize(8),
    backgroundColor: colours.white,
  },
  topicText: {marginLeft: scaleSize(6), fontSize: scaleSize(14), color: colours.title},
  join: {position: 'absolute', bottom: scaleSize(30), alignSelf: 'center'},
  joinPicture: {width: scaleSize(343), height: scaleSize(48)},
})
