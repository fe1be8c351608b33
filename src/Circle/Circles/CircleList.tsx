import {useState} from 'react'
import {Image, ScrollView, StyleSheet, View} from 'react-native'
import {useBack} from '../../hostpage/hooks'
import {colours} from '../../ui/colours'
import {useDrawer} from '../../ui/overlays/drawers'
import {Pressable} from '../../ui/Press'
import {phoneDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {CircleImages} from '../Assets/images'
import {CircleDrawer} from '../Components/CircleDrawer'
import {CircleNavBar} from '../Components/CircleNavBar'
import {CirclePostHeader} from '../Components/CirclePostHeader'
import {CircleCommonStyles} from '../Components/styles'

const allCircleList = [1, 2, 3, 4, 5]
const sample = '不理解人就无法理解什么是设计'

/** Sample circles to choose from. The choice goes nowhere. */
export function CircleList() {
  const back = useBack()
  const [selectCircleList, setSelected] = useState(allCircleList)
  const toggle = (circle: number) =>
    setSelected(now => (now.includes(circle) ? now.filter(other => other !== circle) : [...now, circle]))

  const rows = (circles: number[], removable: boolean) =>
    circles.map(circle => (
      <CirclePostHeader
        key={circle}
        type="icon"
        title={sample}
        headIcon={CircleImages.imgBg}
        isShowMore={removable}
        tailIcon={CircleImages.imgDel}
        onPress={() => toggle(circle)}
      />
    ))

  // It goes on showing what was chosen when it opened.
  const openChosen = useDrawer<void, [circles: number[]]>((_close, circles) => (
    <CircleDrawer>
      <Text style={[CircleCommonStyles.mainText, styles.heading]}>已选圈子</Text>
      {rows(circles, true)}
    </CircleDrawer>
  ))

  return (
    <View style={styles.screen}>
      <CircleNavBar title="同步到圈子" goBack={back} />
      <ScrollView style={styles.list}>{rows(allCircleList, false)}</ScrollView>
      <View style={styles.bar}>
        <Pressable style={styles.chosen} onPress={() => void openChosen(selectCircleList)}>
          <Text style={CircleCommonStyles.contentText}>已选择:1个圈子</Text>
          <Image source={CircleImages.riaght} style={CircleCommonStyles.icon} />
        </Pressable>
        <Text style={styles.confirm}>确定</Text>
      </View>
    </View>
  )
}

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  screen: {flex: 1, backgroundColor: colours.screen},
  list: {flex: 1, marginTop: scaleSize(12), backgroundColor: colours.white},
  bar: {flexDirection: 'row', alignItems: 'center', padding: scaleSize(12), backgroundColor: colours.white},
  chosen: {flex: 1, flexDirection: 'row', alignItems: 'center'},
  confirm: {
    paddingHorizontal: scaleSize(24),
    lineHeight: scaleSize(36),
    borderRadius: scaleSize(8),
    overflow: 'hidden',
    backgroundColor: colours.main,
    fontSize: scaleSize(15),
    color: colours.white,
  },
  heading: {padding: scaleSize(12), textAlign: 'center'},
})
