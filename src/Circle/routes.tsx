import {StyleSheet, View} from 'react-native'
import type {ReactNode} from 'react'
import {defaultTenant} from '../../deployment'
import {call} from '../device/host'
import {createRoot} from '../hostpage/createRoot'
import {colours} from '../ui/colours'
import {setToastLook} from '../ui/overlays'
import {CircleCreate} from './Circles/CircleCreate'
import {CircleDetail} from './Circles/CircleDetail'
import {CircleList} from './Circles/CircleList'
import {CirclePreviewFile} from './Circles/CirclePreviewFile'
import {CircleSetup} from './Circles/CircleSetup'
import {CircleUtils} from './CircleUtils'
import {CircleHome} from './Feed/CircleHome'
import {CircleLegacyHome} from './Feed/CircleLegacyHome'
import type {CircleRoutes} from './navigation'
import type {HomeInitParams} from './records'
import {AddIntroduction} from './Person/AddIntroduction'
import {PersonInfo} from './Person/PersonInfo'
import {ExhibitionScope} from './Post/ExhibitionScope'
import {TalkCreate} from './Post/TalkCreate'
import {TalkDetail} from './Post/TalkDetail'
import {CircleSession} from './session'

const {scaleSize} = CircleUtils

setToastLook({
  cornerRadius: scaleSize(9),
  paddingVertical: scaleSize(20),
  paddingHorizontal: scaleSize(40),
  backgroundColor: 'rgba(0,0,0,0.5)',
})

/** The first launch names the session. Later ones bring theirs by `CircleInitParams`. */
function takeSession({env, token = '', userId = '', userName = '', blocId}: Partial<HomeInitParams>): void {
  if (CircleSession.isInitSuccess) return
  const tenant = blocId || (env === 1 ? 'abc' : defaultTenant)
  CircleSession.set({isInitSuccess: true, env, token, userId, userName, blocId: tenant})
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

export const circle = createRoot<HomeInitParams, CircleRoutes>(
  {
    Home: CircleLegacyHome,
    PreviewFile: CirclePreviewFile,
    CircleHome,
    CircleCreate,
    CircleDetail,
    CircleSetup,
    TalkCreate,
    TalkDetail,
    CircleList,
    PersonInfo,
    ExhibitionScope,
    AddIntroduction,
  },
  {
    launchEvent: 'CircleInitParams',
    first: 'CircleHome',
    close: () => call('CircleModule', 'back'),
    takeProperties: takeSession,
    frame: Frame,
  },
)

const styles = StyleSheet.create({
  frame: {flex: 1},
  strip: {position: 'absolute', right: 0, bottom: 0, left: 0, height: scaleSize(100), backgroundColor: colours.screen},
})
