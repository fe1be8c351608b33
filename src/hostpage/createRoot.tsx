import {DefaultTheme, NavigationContainer, StackActions, useNavigation, type NavigationContainerRef, type ParamListBase} from '@react-navigation/native'
import {createNativeStackNavigator} from '@react-navigation/native-stack'
import {createContext, use, useEffect, useEffectEvent, useRef, useState, type ComponentType, type ReactNode} from 'react'
import {StyleSheet, View} from 'react-native'
import {onBackKey} from '../device/host'
import {offerScreens} from '../device/screens'
import {presentation} from '../device/stack'
import {colours} from '../ui/colours'
import {createGate} from '../ui/gate'
import {OverlayHost, closeTopOverlay} from '../ui/overlays'
import {frontPage, newPageId, openPage, touchPage} from '../ui/pages'
import {launchChannel, pageLaunches} from './launch'
import {StripFrame, type Strips} from './strips'
import {SwipeBack} from './SwipeBack'

/** One component that the host can launch. */
export type RootRow<Launch, Routes extends ParamListBase> = {
  launchEvent: string
  first: Extract<keyof Routes, string>
  /** asks the host to close the page */
  close: () => void
  /** takes the launch properties, before anything is drawn */
  takeProperties?: (properties: Partial<Launch>) => void
  /** the page's own stores around its screens, and whatever lies behind them */
  frame?: ComponentType<{children: ReactNode}>
  /** a swipe from the left edge goes back */
  swipesBack?: boolean
  /** strips in the places of the phone's own bars; without them the screens fill the page */
  strips?: Strips<Launch>
}

type HostPage = {
  close: () => void
  onLaunch: (listener: (launch: any) => void) => () => void
}

const HostPageContext = createContext<HostPage | undefined>(undefined)

function useHostPage(): HostPage {
  const page = use(HostPageContext)
  if (!page) throw new Error('drawn outside a host page')
  return page
}

/** Asks the host to close the page that draws the caller. */
export const useClosePage = (): (() => void) => useHostPage().close

/** Goes back one screen, or has the host close the page where there is none below. */
export function useBack(): () => void {
  const navigation = useNavigation()
  const close = useClosePage()
  return () => {
    // The second of two quick taps comes from a screen that has already gone, and would take the next one along.
    if (!navigation.isFocused()) return
    if (navigation.canGoBack()) navigation.goBack()
    else close()
  }
}

/** The first screen of a page takes the host's session, now and whenever the host sends another. */
export function useLaunch<Launch>(take: (launch: Launch) => void): void {
  const {onLaunch} = useHostPage()
  const latest = useEffectEvent(take)
  useEffect(() => onLaunch((launch: Launch) => latest(launch)), [onLaunch])
}

/** The host closes the page on top: asked twice by two quick taps, it would close the one below too. */
function onceAtATime(close: () => void): () => void {
  const mayClose = createGate(1000)
  return () => {
    if (mayClose()) close()
  }
}

const theme = {...DefaultTheme, colors: {...DefaultTheme.colors, background: colours.screen}}

/**
 * Turns a row into what the registry gives the host: a function that is called for each launch of the component.
 * Every root of a sub-app knows all of its screens.
 */
export function createRoot<Launch, Routes extends ParamListBase>(
  routes: {[Route in keyof Routes]: ComponentType},
  row: RootRow<Launch, Routes>,
): () => ComponentType<Partial<Launch>> {
  const channel = launchChannel<Launch>(row.launchEvent)
  const Stack = createNativeStackNavigator<Routes>()
  const Frame = row.frame ?? Plain

  function Root(properties: Partial<Launch>) {
    const [page] = useState(newPageId)
    const [launches] = useState(() => pageLaunches<Launch>())
    const [hostPage] = useState<HostPage>(() => ({close: onceAtATime(row.close), onLaunch: launches.toScreen}))
    const navigation = useRef<NavigationContainerRef<Routes>>(null)
    useState(() => row.takeProperties?.(properties))

    const back = useEffectEvent(() => {
      if (closeTopOverlay(page)) return
      if (navigation.current?.canGoBack()) navigation.current.goBack()
      else hostPage.close()
    })
    useEffect(() => {
      const closed = openPage({id: page, back: () => back()})
      // Registered after the navigator's own handler, so this one is asked first, and it always answers.
      const off = onBackKey(() => {
        frontPage()?.back()
        return true
      })
      return () => {
        closed()
        off()
      }
    }, [page])
    useEffect(() => channel.listen(launches.deliver), [launches])
    useEffect(
      () => offerScreens((name, parameters) => navigation.current?.dispatch(StackActions.push(name, parameters))),
      [],
    )

    const stack = (
      <NavigationContainer ref={navigation} theme={theme} documentTitle={{enabled: false}}>
        <Stack.Navigator
          initialRouteName={row.first}
          screenOptions={{headerShown: false, animation: 'slide_from_right', presentation, contentStyle: styles.page}}>
          {Object.entries(routes).map(([route, screen]) => (
            <Stack.Screen key={route} name={route} component={screen as ComponentType} />
          ))}
        </Stack.Navigator>
      </NavigationContainer>
    )
    const screens = (
      <OverlayHost page={page}>
        {row.swipesBack ? (
          <SwipeBack mayGoBack={() => navigation.current?.canGoBack() ?? false} back={() => navigation.current?.goBack()}>
            {stack}
          </SwipeBack>
        ) : (
          stack
        )}
      </OverlayHost>
    )

    return (
      <HostPageContext value={hostPage}>
        <View
          style={styles.page}
          onStartShouldSetResponderCapture={() => {
            touchPage(page)
            return false
          }}>
          <Frame>
            {row.strips ? (
              <StripFrame strips={row.strips} onLaunch={launches.toFrame}>{screens}</StripFrame>
            ) : (
              screens
            )}
          </Frame>
        </View>
      </HostPageContext>
    )
  }

  return () => {
    channel.expect()
    return Root
  }
}

const Plain = ({children}: {children: ReactNode}) => children

const styles = StyleSheet.create({page: {flex: 1, backgroundColor: colours.screen}})
