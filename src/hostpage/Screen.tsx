import {NavigationRouteContext, useIsFocused, type ParamListBase, type RouteProp} from '@react-navigation/native'
import {useEffect, useLayoutEffect, useState, type ReactNode} from 'react'
import {StyleSheet, View} from 'react-native'
import {Blank} from '../ui/Blank'
import {colours} from '../ui/colours'
import {Guard} from '../ui/Guard'
import {NavBar} from '../ui/NavBar'
import {OverlayHost} from '../ui/overlays/OverlayHost'
import {useDimmedFrom} from '../ui/overlays/overlays'
import {newPageId} from '../ui/overlays/pages'
import {uncover} from '../ui/Press'
import {Shield} from '../ui/Shield'
import {usePage} from './hooks'
import {useDimmedStrips} from './strips'

/** A tap that comes so soon after a screen was meant for the one before, or for the one that has just gone. */
const quickTaps = 250

/** What stands around every screen: its drawers, and what is shown where it can't be drawn. */
export function Screen({route, children}: {route: RouteProp<ParamListBase>; children: ReactNode}) {
  const page = usePage()
  // It keeps what it was opened with. A quick tap on a second row hands it that row's parameters, too, which would mix the two.
  const [opened] = useState(route)
  const {key} = opened
  const isFocused = useIsFocused()
  useLayoutEffect(uncover, [isFocused])
  const [overlays] = useState(newPageId)
  const [tries, setTries] = useState(1)
  useState(() => page.screens.set(key, {overlays}))
  useDimmedStrips(useDimmedFrom(overlays), isFocused)
  useEffect(() => () => void page.screens.delete(key), [page, key])

  return (
    <Guard key={tries} broken={<Broken back={() => page.finish()} again={() => setTries(tries + 1)} />}>
      <NavigationRouteContext value={opened}>
        <OverlayHost page={overlays} toasts={page.id}>
          {children}
          <Shield key={String(isFocused)} lasts={quickTaps} />
        </OverlayHost>
      </NavigationRouteContext>
    </Guard>
  )
}

function Broken({back, again}: {back: () => void; again: () => void}) {
  return (
    <View style={styles.page}>
      <NavBar leftText="返回" goBack={back} />
      <Blank failed="页面出错了" again={again} />
    </View>
  )
}

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: colours.screen},
})
