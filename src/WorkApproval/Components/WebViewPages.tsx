import {StyleSheet, View} from 'react-native'
import {useBack} from '../../hostpage/hooks'
import {ServicePage} from '../../office/ServicePage'
import {TitleBar} from '../../office/TitleBar'
import {isWebPage} from '../../text/addresses'
import {Blank} from '../../ui/Blank'
import {colours} from '../../ui/colours'
import {useTellChanged} from '../Inbox/events'
import {useApprovalParams} from '../navigation'

/** A page of another service under a title. It can close itself. */
export function WebViewPages() {
  const {title, url, source} = useApprovalParams<'WebViewPages'>()
  const back = useBack()
  const tellChanged = useTellChanged()
  function take(text: string): void {
    if (text !== 'close') return
    // It is done with an approval, which may wait no more.
    if (source) tellChanged(source)
    back()
  }
  return (
    <View style={styles.screen}>
      <TitleBar title={title} titleStyle={styles.title} background={colours.band} back={back} />
      {isWebPage(url) ? <ServicePage address={url} onMessage={take} /> : <Blank failed />}
    </View>
  )
}

const styles = StyleSheet.create({
  screen: {flex: 1, backgroundColor: colours.white},
  title: {color: colours.title},
})
