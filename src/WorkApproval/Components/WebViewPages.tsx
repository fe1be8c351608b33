import {Image, Pressable, StyleSheet, View} from 'react-native'
import {WebPage} from '../../device/webPage'
import {useBack} from '../../hostpage/page'
import {useStatusBarGap} from '../../hostpage/strips'
import {isWebPage} from '../../text/addresses'
import {colours} from '../../ui/colours'
import {officeDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {ApprovalImages} from '../Assets/images'
import {useApprovalParams} from '../navigation'
import {ApprovalNullDataView} from './ApprovalNullDataView'

/** A page of another service under a title. It can close itself. */
export function WebViewPages() {
  const {title, url} = useApprovalParams<'WebViewPages'>()
  const back = useBack()
  return (
    <View style={styles.screen}>
      <View style={[styles.bar, {paddingTop: useStatusBarGap()}]}>
        <Pressable accessibilityRole="button" accessibilityLabel="返回" style={styles.back} onPress={back}>
          <Image source={ApprovalImages.Common.back_black} style={styles.icon} />
        </Pressable>
        <Text style={styles.title} numberOfLines={1}>{title}</Text>
        <View style={styles.back} />
      </View>
      {isWebPage(url) ? (
        <WebPage address={url} onMessage={text => text === 'close' && back()} />
      ) : (
        <ApprovalNullDataView needLoading={false} failed />
      )}
    </View>
  )
}

const {scaleSize} = officeDesign

const styles = StyleSheet.create({
  screen: {flex: 1, backgroundColor: '#FFFFFF'},
  bar: {flexDirection: 'row', alignItems: 'center', backgroundColor: '#E1ECFA'},
  back: {width: scaleSize(98), height: scaleSize(88), paddingLeft: scaleSize(24), justifyContent: 'center'},
  icon: {width: scaleSize(50), height: scaleSize(50)},
  title: {flex: 1, textAlign: 'center', fontSize: scaleSize(36), fontWeight: 'bold', color: colours.title},
})
