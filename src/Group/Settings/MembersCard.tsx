import type {ReactNode} from 'react'
import {Image, Pressable, StyleSheet, View} from 'react-native'
import {colours} from '../../ui/colours'
import {phoneDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {GroupImages} from '../assets/images'
import {Card} from '../Components/Row'
import {useGroupNavigation} from '../navigation'

/** How many are in a group, which leads to all of them, and tiles for some. */
export function MembersCard({count, children}: {count: number; children: ReactNode}) {
  const navigation = useGroupNavigation()
  return (
    <Card>
      <View style={styles.head}>
        <Text style={styles.title}>群成员</Text>
        <Pressable
          accessibilityRole="button"
          hitSlop={12}
          style={styles.all}
          onPress={() => navigation.navigate('AllGroupMember')}>
          <Text style={styles.count}>{`${count}个成员`}</Text>
          <Image source={GroupImages.Group.rightArrow} style={styles.arrow} />
        </Pressable>
      </View>
      <View style={styles.tiles}>{children}</View>
    </Card>
  )
}

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  head: {flexDirection: 'row', justifyContent: 'space-between', padding: scaleSize(16), paddingBottom: scaleSize(4)},
  title: {fontSize: scaleSize(16), color: colours.title},
  all: {flexDirection: 'row', alignItems: 'center'},
  count: {fontSize: scaleSize(14), color: colours.content},
  arrow: {width: scaleSize(16), height: scaleSize(16), marginLeft: scaleSize(4)},
  tiles: {flexDirection: 'row', flexWrap: 'wrap', paddingHorizontal: scaleSize(4), paddingBottom: scaleSize(8)},
})
