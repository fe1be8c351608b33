import type {NavigationContainerRef} from '@react-navigation/native'
import {createGate} from '../tasks/gate'
import {closeTopOverlay, isCovered} from '../ui/overlays/overlays'
import {newPageId, openPage, touchPage, whenInFront} from '../ui/overlays/pages'
import {EventBus} from './EventBus'
import type {Sent} from './launches'
import {createPageLogin, type LaunchSettings} from './pageLogin'

/*
 * A page of the host is an object that is made when the host asks for a component, before React draws anything. It
 * logs in by its launches (`pageLogin.ts`), and owns the back key and the events of its screens.
 */

/** How the user leaves: by a control on the screen, the phone's key, or a swipe. */
export type Way = 'control' | 'key' | 'swipe'

/** Says whether the screen may be left now. */
export type MayLeave = (way: Way) => boolean | Promise<boolean>

export type PageSettings<Launch> = LaunchSettings<Launch> & {
  /** asks the host to close the page */
  close: (way: Way) => void
}

type Screen = {overlays: number; mayLeave?: MayLeave}

/** One page of the host. It lives from the moment the host asks for it, before anything is drawn. */
export function createPage<Launch>({close, ...settings}: PageSettings<Launch>, properties: Sent) {
  const id = newPageId()
  const screens = new Map<string, Screen>()
  const mayClose = createGate(1000)
  let navigation: NavigationContainerRef<any> | null = null
  let isAsking = false

  const shownRoute = (): string => navigation?.getCurrentRoute()?.key ?? ''
  const canGoBack = (): boolean => !!navigation?.canGoBack()

  // It stands among the open pages before its login tells them of another user.
  const offs = [openPage({id, back: () => back('key')})]
  const login = createPageLogin(id, settings, properties)

  function closePage(way: Way): void {
    if (!mayClose()) return
    close(way)
    login.closed()
  }

  function leave(way: Way): void {
    if (navigation?.canGoBack()) navigation.goBack()
    else closePage(way)
  }

  /** The work on a screen is done. The host closes what lies on top, so a covered page waits until it is seen. */
  function finish(): void {
    if (navigation?.canGoBack()) return navigation.goBack()
    const route = shownRoute()
    offs.push(whenInFront(id, () => shownRoute() === route && closePage('control')))
  }

  function back(way: Way): void {
    const route = shownRoute()
    const screen = screens.get(route)
    if (closeTopOverlay(id) || (screen && closeTopOverlay(screen.overlays))) return
    if (!screen?.mayLeave) return leave(way)
    if (isAsking) return
    const answer = screen.mayLeave(way)
    if (typeof answer === 'boolean') return answer ? leave(way) : undefined
    isAsking = true
    void answer
      .catch(() => true)
      .then(may => {
        isAsking = false
        if (may && shownRoute() === route) leave(way)
      })
  }

  return {
    id,
    login: login.store,
    logInAgain: login.logInAgain,
    screens,
    events: new EventBus(),
    back,
    finish,
    close: () => closePage('control'),
    touch: () => touchPage(id),
    /** whether a swipe may begin to go back */
    swipes: (): boolean => {
      const screen = screens.get(shownRoute())
      return canGoBack() && !isCovered(id) && !(screen && isCovered(screen.overlays))
    },
    navigator: (ref: NavigationContainerRef<any> | null): void => {
      navigation = ref
    },
    end(): void {
      login.end()
      offs.forEach(off => off())
    },
  }
}

export type Page = ReturnType<typeof createPage>
