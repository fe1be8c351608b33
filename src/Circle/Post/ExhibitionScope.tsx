import {useEffect, useEffectEvent, useState} from 'react'
import {Image, StyleSheet, View} from 'react-native'
import {useBack} from '../../hostpage/hooks'
import {colours} from '../../ui/colours'
import {Pressable} from '../../ui/Press'
import {phoneDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {CircleImages} from '../Assets/images'
import {CircleNavBar} from '../Components/CircleNavBar'
import {CircleCommonStyles} from '../Components/styles'
import {useCircleParams} from '../navigation'

const scopes = [
  {visible: 3, title: '内部圈可见'},
  {visible: 0, title: '广场可见'},
]

/** Who may see a new post. The opener hears of the choice at once. */
export function ExhibitionScope() {
  const {circleType, setCircleType} = useCircleParams<'ExhibitionScope'>() ?? {}
  const back = useBack()
  const [chosen, choose] = useState(circleType)
  const opened = useEffectEvent(() => circleType !== undefined && setCircleType?.(circleType))
  useEffect(() => {
    opened()
  }, [])

  return (
    <View style={styles.screen}>
      <CircleNavBar title="公开范围" goBack={back} />
      <View style={styles.rows}>
        {scopes.map(({visible, title}, index) => (
          <Pressable
            touch="row"
            key={visible}
            accessibilityRole="radio"
            accessibilityState={{selected: visible === chosen}}
            style={[styles.row, index > 0 && styles.line]}
            onPress={() => {
              setCircleType?.(visible)
              choose(visible)
              // The mark is seen before the screen goes.
              requestAnimationFrame(back)
            }}>
            <Text style={styles.title}>{title}</Text>
            <Image source={visible === chosen ? CircleImages.correct : CircleImages.uncorrect} style={CircleCommonStyles.icon} />
          </Pressable>
        ))}
      </View>
    </View>
  )
}

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  screen: {flex: 1, backgroundColor: colours.screen},
  rows: {marginTop: scaleSize(12), paddingHorizontal: scaleSize(16), backgroundColor: colours.white},
  row: {height: scaleSize(54), flexDirection: 'row', alignItems: 'center'},
  line: {borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: colours.line},
  title: {flex: 1, fontSize: scaleSize(16), color: colours.title},
})
