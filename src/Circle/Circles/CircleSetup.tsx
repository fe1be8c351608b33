import {useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {useClosePage} from '../../hostpage/hooks'
import {colours} from '../../ui/colours'
import {useDrawer} from '../../ui/overlays/drawers'
import {phoneDesign} from '../../ui/scale'
import {CircleImages} from '../Assets/images'
import {CircleStore} from '../CircleStore'
import {CircleDrawer} from '../Components/CircleDrawer'
import {CircleNavBar} from '../Components/CircleNavBar'
import {CirclePostHeader} from '../Components/CirclePostHeader'
import {CircleRowBar} from '../Components/CircleRowBar'
import {WideButton} from '../Components/WideButton'
import {useCircleNavigation, useCircleParams} from '../navigation'

/** The second step to a new circle: how it works. */
export function CircleSetup() {
  const {name, circleName, circleIntroduce, circleHeadImg} = useCircleParams<'CircleSetup'>()
  const navigation = useCircleNavigation()
  const closePage = useClosePage()
  const [checkPay, setCheckPay] = useState(false)

  const openTypes = useDrawer(close => (
    <CircleDrawer cancel={close}>
      <CircleRowBar text="选择圈子类型" />
      <CircleRowBar text="内部圈" subText="仅企业内部成员可见" />
      <CircleRowBar text="私密圈" subText="仅自己可见" />
      <CircleRowBar text="外部圈" subText="所有人均可见" />
    </CircleDrawer>
  ))
  const openCompanies = useDrawer(() => (
    <CircleDrawer>
      <CircleRowBar text="请选择公司" />
      <CirclePostHeader
        type="icon"
        isShowMore
        title="Tessmoor信息科技有限公司"
        styleTitle={styles.company}
        headIcon={CircleImages.company}
        tailIcon={CircleImages.selectCorrent}
      />
      <CircleRowBar
        type="iconText"
        style={styles.companyRow}
        iconImg={CircleImages.company}
        styleIcon={styles.companyIcon}
        title="Varnel信息科技有限公司"
      />
    </CircleDrawer>
  ))

  function onSubmit(): void {
    // A second quick tap would make a second circle.
    if (!navigation.isFocused()) return
    const draft = {departmentName: name, circleName, circleIntroduce, circleIsPay: checkPay, circleHeadImg}
    navigation.navigate('CircleDetail', CircleStore.addCircleData(draft))
  }

  return (
    <View style={styles.screen}>
      <CircleNavBar leftText="取消" title="圈子设置" goBack={closePage} />
      <View style={styles.rows}>
        <CircleRowBar type="checkbox" titleMust title="圈子付费" check={checkPay} onChangeCheck={setCheckPay} />
        <CircleRowBar type="textIcon" title="圈子类型" text="内部圈" onPress={() => void openTypes()} />
        <CircleRowBar type="icon" title="添加企业" onPress={() => void openCompanies()} />
      </View>
      <WideButton title="完成" style={styles.done} onPress={onSubmit} />
    </View>
  )
}

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  screen: {flex: 1, backgroundColor: colours.screen},
  rows: {marginTop: scaleSize(12)},
  company: {fontWeight: 'normal'},
  companyRow: {minHeight: scaleSize(60), paddingHorizontal: scaleSize(12)},
  companyIcon: {width: scaleSize(36), height: scaleSize(36)},
  done: {position: 'absolute', right: scaleSize(20), bottom: scaleSize(40), left: scaleSize(20)},
})
