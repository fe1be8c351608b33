import type {ReactNode} from 'react'
import {StyleSheet, View} from 'react-native'
import {call} from '../device/host'
import {createRoots, type SubApp} from '../hostpage/createRoots'
import {colours, faded} from '../ui/colours'
import {phoneDesign} from '../ui/scale'
import {CircleCreate} from './Circles/CircleCreate'
import {CircleDetail} from './Circles/CircleDetail'
import {CircleList} from './Circles/CircleList'
import {CirclePreviewFile} from './Circles/CirclePreviewFile'
import {CircleSetup} from './Circles/CircleSetup'
import {CircleHome} from './Feed/CircleHome'
import {CircleLegacyHome} from './Feed/CircleLegacyHome'
import {firstFeedPage} from './Feed/firstPage'
import {circleLogins, readLaunch} from './login'
import type {CircleRoutes} from './navigation'
import {AddIntroduction} from './Person/AddIntroduction'
import {PersonInfo} from './Person/PersonInfo'
import {ExhibitionScope} from './Post/ExhibitionScope'
import {TalkCreate} from './Post/TalkCreate'
import {TalkDetail} from './Post/TalkDetail'
import type {HomeInitParams} from './records'

const {scaleSize} = phoneDesign

const toast = {
  borderRadius: scaleSize(9),
  paddingVertical: scaleSize(20),
  paddingHorizontal: scaleSize(40),
  backgroundColor: faded(colours.black, 0.5),
}

/** A strip behind the screens, where the page ends in the phone's own bar. */
function Frame({children}: {children: ReactNode}) {
  return (
    <View style={styles.frame}>
      <View style={styles.strip} />
      {children}
    </View>
  )
}

const subApp: SubApp<HomeInitParams, CircleRoutes> = {
  screens: {
    Home: () => CircleLegacyHome,
    PreviewFile: () => CirclePreviewFile,
    CircleHome: () => CircleHome,
    CircleCreate: () => CircleCreate,
    CircleDetail: () => CircleDetail,
    CircleSetup: () => CircleSetup,
    TalkCreate: () => TalkCreate,
    TalkDetail: () => TalkDetail,
    CircleList: () => CircleList,
    PersonInfo: () => PersonInfo,
    ExhibitionScope: () => ExhibitionScope,
    AddIntroduction: () => AddIntroduction,
  },
  looks: {toast},
  reads: readLaunch,
  logins: circleLogins,
  takesProperties: true,
  close: () => call('CircleModule', 'back'),
  frame: Frame,
}

export const {circle} = createRoots(subApp, {
  circle: {event: 'CircleInitParams', first: 'CircleHome', asks: () => firstFeedPage()},
})

const styles = StyleSheet.create({
  frame: {flex: 1},
  strip: {position: 'absolute', right: 0, bottom: 0, left: 0, height: scaleSize(100), backgroundColor: colours.screen},
})
