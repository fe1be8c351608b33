import {DefaultTheme, NavigationContainer, type NavigationContainerRef, type ParamListBase} from '@react-navigation/native'
import {createNativeStackNavigator} from '@react-navigation/native-stack'
import {useDeferredValue, useEffect, useEffectEvent, useRef, type ComponentProps, type ComponentType, type ReactNode} from 'react'
import {StyleSheet, View} from 'react-native'
import {useStore} from 'zustand'
import type {Launchable} from '../device/components'
import {onBackKey} from '../device/host'
import {offerScreens} from '../device/screens'
import {presentation} from '../device/stack'
import {LoginLost, LoginTurn} from '../http/useAnswer'
import {Blank} from '../ui/Blank'
import {colours} from '../ui/colours'
import {icons} from '../ui/icons'
import {followKeyboard} from '../ui/keyboard'
import {NavBar} from '../ui/NavBar'
import {OverlayHost} from '../ui/overlays/OverlayHost'
import {LooksContext, type Looks} from '../ui/overlays/overlays'
import {frontPage} from '../ui/overlays/pages'
import {PageContext} from './hooks'
import type {Sent} from './launches'
import type {Login} from './login'
import {createPage, type Page, type PageSettings, type Way} from './page'
import {Screen} from './Screen'
import {StripFrame, type Strips} from './strips'
import {SwipeBack} from './SwipeBack'

/*
 * What the host can launch is a table of rows, which say what each component adds to its sub-app. A screen doesn't know
 * who opened it: it has its parameters, and begins in `useLogin`. Where a row takes parameters from the launch, a later
 * launch opens the first screen anew, unless it says the same and the user has gone on from there. What a row `asks` for
 * leaves before the page is drawn; it and the screen call one function, so that the screen finds the answer already there.
 */

/** Route name -> what draws it. A screen's file is evaluated when it is first shown: `Home: () => Home`. */
export type Screens<Routes> = {[Route in keyof Routes]: () => ComponentType}

/** What all components of a sub-app have in common. */
export type SubApp<Launch, Routes> = {
  screens: Screens<Routes>
  /** reads a launch, `before` being the page's last one; nothing where it can't be used */
  reads: (sent: Sent, before?: Launch) => Launch | undefined
  /** without it each page goes by what its own launch says */
  logins?: Login<Launch>
  /** asks the host to close the page */
  close: (way: Way) => void
  /** strips in the places of the phone's own bars; without them the screens fill the page */
  strips?: Strips<Launch>
  looks?: Looks
  /** what lies behind the screens */
  frame?: ComponentType<{children: ReactNode}>
  swipesBack?: boolean
  /** nothing is drawn before the launch, and each one for something else opens the first screen anew */
  startsAnewFor?: (launch: Launch) => unknown
  /** launch properties are a launch, too; elsewhere they are the host's own */
  takesProperties?: boolean
}

/** A row whose first screen is `Route`. The compiler asks for `params` where that screen takes some. */
type RowFor<Launch, Routes, Route extends keyof Routes> = {
  /** the launch event */
  event: string
  first: Route
  /** what the first screen asks the servers for; sent before it is drawn */
  asks?: (params: Routes[Route], launch: Launch) => unknown
  strips?: Partial<Strips<Launch>>
  swipesBack?: boolean
  /** in place of the sub-app's way */
  close?: (way: Way) => void
  /** the page logs in by rules of its own; with `false` it goes by whoever is logged in already */
  logins?: Login<Launch> | false
} & (undefined extends Routes[Route] ? {params?: undefined} : {params: (sent: Sent) => Routes[Route]})

/** One component that the host can launch. */
export type Row<Launch, Routes> = {[Route in keyof Routes]: RowFor<Launch, Routes, Route>}[keyof Routes]

type Root = Omit<SubApp<any, ParamListBase>, 'reads' | 'logins'> & {first: string; settings: PageSettings<any>}

/** Turns a table of rows into what the registry gives the host. */
export function createRoots<Launch, Routes extends object, Name extends string>(
  {reads, logins, startsAnewFor, takesProperties, ...common}: SubApp<Launch, Routes>,
  rows: Record<Name, Row<Launch, Routes>>,
): Record<Name, () => Launchable> {
  const rootOf = (row: Row<Launch, Routes>): (() => Launchable) => {
    const {event, first, asks, params, strips, swipesBack, logins: own, close = common.close} = row
    const root = {
      ...common,
      first: String(first),
      swipesBack: swipesBack ?? common.swipesBack,
      strips: common.strips && {...common.strips, ...strips},
      settings: {
        event,
        reads,
        // A page that starts anew waits for its launch, also where its first screen takes nothing from it.
        params: params ?? (startsAnewFor ? () => ({}) : undefined),
        startsAnewFor,
        asks,
        close,
        logins: own === false ? undefined : (own ?? logins),
      },
    } as Root
    const pages = new Map<unknown, Page>()
    const open = (tag: unknown, properties: Sent = {}) => {
      const page = pages.get(tag) ?? createPage(root.settings, takesProperties ? properties : {})
      pages.set(tag, page)
      return page
    }
    const Component = ({rootTag}: {rootTag?: unknown}) => (
      <HostPage tag={rootTag} root={root} page={open(rootTag)} gone={() => pages.delete(rootTag)} />
    )
    const launchable = {Component, asked: (tag: unknown, properties: Sent) => void open(tag, properties)}
    return () => launchable
  }
  return Object.fromEntries(Object.entries<Row<Launch, Routes>>(rows).map(([name, row]) => [name, rootOf(row)])) as Record<
    Name,
    () => Launchable
  >
}

const theme = {...DefaultTheme, colors: {...DefaultTheme.colors, background: colours.screen}}
const Stack = createNativeStackNavigator<ParamListBase>()
const Plain = ({children}: {children: ReactNode}) => children

type Props = {tag: unknown; root: Root; page: Page}

function HostPage({tag, root, page, gone}: Props & {gone: () => void}) {
  const {frame: Frame = Plain, strips} = root
  // The empty page is drawn first, and the first request leaves. The screens follow in a task of their own.
  const drawn = useDeferredValue(true, false)
  const end = useEffectEvent(() => {
    page.end()
    gone()
  })
  useEffect(() => () => end(), [])
  useEffect(followKeyboard, [])

  const fresh = useStore(page.login, ({fresh}) => fresh)
  const screens = drawn && <PageStack key={fresh} tag={tag} root={root} page={page} />
  return (
    <PageContext value={page}>
      <View
        style={styles.page}
        onStartShouldSetResponderCapture={() => {
          page.touch()
          return false
        }}>
        <Frame>{strips ? <StripFrame strips={strips}>{screens}</StripFrame> : screens}</Frame>
      </View>
    </PageContext>
  )
}

function PageStack({tag, root, page}: Props) {
  const {screens, first, swipesBack, looks = {}, settings} = root
  const {turn, params, lost} = useStore(page.login)
  const container = useRef<NavigationContainerRef<ParamListBase>>(null)

  // Without its parameters the first screen can't be drawn.
  const ready = !settings.params || params !== undefined
  useEffect(() => {
    page.navigator(container.current)
    offerScreens(tag, container.current)
    // Registered after the navigator's own handler, so this one is asked first, and it always answers.
    return onBackKey(() => {
      frontPage()?.back()
      return true
    })
  }, [tag, page, ready])

  const stack = (
    <NavigationContainer ref={container} theme={theme} documentTitle={{enabled: false}}>
      <Stack.Navigator
        initialRouteName={first}
        screenLayout={layout}
        screenOptions={{headerShown: false, animation: 'slide_from_right', presentation, contentStyle: styles.page}}>
        {Object.entries(screens).map(([name, screen]) => (
          <Stack.Screen key={name} name={name} getComponent={screen} initialParams={name === first ? params : undefined} />
        ))}
      </Stack.Navigator>
    </NavigationContainer>
  )
  return (
    <LoginTurn value={turn > 0 ? `${page.id} ${turn}` : ''}>
      <LoginLost value={lost}>
        <LooksContext value={looks}>
          <OverlayHost page={page.id}>
            {!ready ? (
              <Unopened leave={page.close} />
            ) : swipesBack ? (
              <SwipeBack mayGoBack={page.swipes} back={() => page.back('swipe')}>
                {stack}
              </SwipeBack>
            ) : (
              stack
            )}
          </OverlayHost>
        </LooksContext>
      </LoginLost>
    </LoginTurn>
  )
}

/** A page that is still to hear what it is opened for can be left all the same. */
const Unopened = ({leave}: {leave: () => void}) => (
  <View style={styles.page}>
    <NavBar style={styles.bar} leftImgUrl={icons.back} goBack={leave} />
    <Blank waits />
  </View>
)

const layout = ({route, children}: ComponentProps<typeof Screen>) => <Screen route={route}>{children}</Screen>

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: colours.screen},
  // The screen's own title bar takes its place without a flash.
  bar: {backgroundColor: colours.screen},
})
