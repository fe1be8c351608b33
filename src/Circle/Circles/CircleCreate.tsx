import {useState} from 'react'
import {Image, ScrollView, StyleSheet, View, type ImageSourcePropType} from 'react-native'
import {localAddress} from '../../device/files'
import {useBack} from '../../hostpage/hooks'
import {colours} from '../../ui/colours'
import {AboveKeyboard} from '../../ui/keyboard'
import {Pressable} from '../../ui/Press'
import {phoneDesign} from '../../ui/scale'
import {Input, Text} from '../../ui/Text'
import {pickPictures} from '../album'
import {CircleImages} from '../Assets/images'
import {CircleUtils} from '../CircleUtils'
import {CircleNavBar} from '../Components/CircleNavBar'
import {CircleCommonStyles} from '../Components/styles'
import {WideButton} from '../Components/WideButton'
import {useCircleNavigation} from '../navigation'

const circleClassify = [
  {id: 1, name: '科技'},
  {id: 2, name: '职场'},
  {id: 3, name: '美食'},
]

type Draft = {circleName: string; circleIntroduce: string; selectIndex: number; hadAgree: boolean}

/** What is wrong with the first step of a new circle; the first fault counts. */
export function faultOf({circleName, circleIntroduce, selectIndex, hadAgree}: Draft): string | undefined {
  if (circleName.length < 3) return '圈子名称限制在3~12个字'
  if (selectIndex < 0) return '未选择所属分类'
  if (circleIntroduce.length < 10 || circleIntroduce.length > 500) return '圈子介绍限制在10~500个字'
  if (!hadAgree) return '请阅读服务声明后并勾选'
  return undefined
}

/** The first step to a new circle: what it is. */
export function CircleCreate() {
  const navigation = useCircleNavigation()
  const back = useBack()
  const [head, setHead] = useState<string>()
  const [draft, setDraft] = useState<Draft>({circleName: '', circleIntroduce: '', selectIndex: -1, hadAgree: false})
  const {circleName, circleIntroduce, selectIndex, hadAgree} = draft
  const change = (fields: Partial<Draft>) => setDraft(now => ({...now, ...fields}))

  async function pickHead(): Promise<void> {
    const album = await pickPictures(1)
    if (album && 'pictures' in album) setHead(now => album.pictures[0]?.url ?? now)
  }

  function next(): void {
    const fault = faultOf(draft)
    if (fault) return CircleUtils.showToast(fault)
    const circleHeadImg = head ?? 'serchBoxImage'
    navigation.navigate('CircleSetup', {...circleClassify[selectIndex]!, circleName, circleIntroduce, circleHeadImg})
  }

  return (
    <AboveKeyboard style={styles.screen}>
      <CircleNavBar leftText="取消" title="新建圈子" goBack={back} />
      <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.form}>
        <Pressable accessibilityLabel="选择圈子头像" style={styles.head} onPress={() => void pickHead()}>
          <Image source={pictureOf(head)} style={styles.headPicture} />
        </Pressable>
        <Input
          style={styles.name}
          maxLength={12}
          placeholder="填写圈子名称(3~12个字)"
          placeholderTextColor={colours.tips}
          value={circleName}
          onChangeText={text => change({circleName: text})}
        />
        <Text style={[CircleCommonStyles.mainText, styles.heading]}>
          <Text style={styles.must}>* </Text>选择所属分类
        </Text>
        <View style={styles.chips}>
          {circleClassify.map(({id, name}, index) => (
            <Pressable
              key={id}
              accessibilityRole="radio"
              accessibilityState={{selected: index === selectIndex}}
              style={[styles.chip, index === selectIndex && styles.chosen]}
              onPress={() => change({selectIndex: index})}>
              <Text style={[styles.chipText, index === selectIndex && styles.chosenText]}>{name}</Text>
            </Pressable>
          ))}
        </View>
        <Input
          multiline
          style={styles.introduction}
          placeholder="请填写圈子介绍，10~500个文字…"
          placeholderTextColor={colours.tips}
          value={circleIntroduce}
          onChangeText={text => change({circleIntroduce: text})}
        />
        <WideButton title="下一步" onPress={next} />
        <Pressable
          accessibilityRole="checkbox"
          accessibilityState={{checked: hadAgree}}
          hitSlop={8}
          style={styles.consent}
          onPress={() => change({hadAgree: !hadAgree})}>
          <Image source={hadAgree ? CircleImages.correct : CircleImages.uncorrect} style={styles.tick} />
          <Text style={CircleCommonStyles.minText}>
            我已阅读并同意<Text style={CircleCommonStyles.mainColor}>《服务声明》</Text>
          </Text>
        </Pressable>
      </ScrollView>
    </AboveKeyboard>
  )
}

const pictureOf = (path: string | undefined): ImageSourcePropType =>
  path ? {uri: localAddress(path)} : CircleImages.serchBoxImage

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  screen: {flex: 1, backgroundColor: colours.white},
  form: {padding: scaleSize(20)},
  head: {alignSelf: 'center', marginVertical: scaleSize(12)},
  headPicture: {width: scaleSize(80), height: scaleSize(80), borderRadius: scaleSize(40)},
  name: {
    height: scaleSize(46),
    textAlign: 'center',
    fontSize: scaleSize(16),
    color: colours.title,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: colours.line,
  },
  heading: {marginTop: scaleSize(24)},
  must: {color: colours.alert},
  chips: {flexDirection: 'row', gap: scaleSize(12), marginVertical: scaleSize(14)},
  chip: {
    paddingHorizontal: scaleSize(20),
    height: scaleSize(34),
    borderRadius: scaleSize(17),
    justifyContent: 'center',
    backgroundColor: colours.touched,
  },
  chosen: {backgroundColor: colours.marked},
  chipText: {fontSize: scaleSize(14), color: colours.content},
  chosenText: {color: colours.main},
  introduction: {
    height: scaleSize(130),
    marginBottom: scaleSize(24),
    padding: scaleSize(12),
    borderRadius: scaleSize(8),
    backgroundColor: colours.screen,
    fontSize: scaleSize(15),
    color: colours.title,
    textAlignVertical: 'top',
  },
  consent: {flexDirection: 'row', alignItems: 'center', justifyContent: 'center', marginTop: scaleSize(16)},
  tick: {width: scaleSize(16), height: scaleSize(16), marginRight: scaleSize(6)},
})
