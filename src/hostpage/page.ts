import {CommonActions, type NavigationContainerRef} from '@react-navigation/native'
import {createStore} from 'zustand'
import {Failure} from '../http/envelope'
import {askAhead} from '../http/send'
import {createGate} from '../tasks/gate'
import {closeTopOverlay, isCovered} from '../ui/overlays/overlays'
import {inTurnOf, newPageId, openPage, sinkPage, touchPage, whenInFront} from '../ui/overlays/pages'
import {EventBus} from './EventBus'
import {hearLaunches} from './launches'
import type {LoggedIn, Login} from './login'

/*
 * A page of the host is an object that is made when the host asks for a component, before React draws anything. It
 * hears its launch, logs in, sends the first request, and owns the back key and the events of its screens.
 *
 * The pages of a sub-app share one session, which the newest launch settles. For another company the open screens ask
 * anew. For another user each page goes back to a fresh first screen, so that nothing of the last one stays: the page
 * in sight at once, those below it one after another.
 */

/** How the user leaves: by a control on the screen, the phone's key, or a swipe. */
export type Way = 'control' | 'key' | 'swipe'

/** Says whether the screen may be left now. */
export type MayLeave = (way: Way) => boolean | Promise<boolean>

export type Sent = Record<string, unknown>

/** What a page does with its launches. */
export type PageSettings<Launch> = {
  event: string
  /** reads what the host sends, `before` being the page's launch until now; nothing where it can't be used */
  reads: (sent: Sent, before?: Launch) => Launch | undefined
  /** without it the page goes by whoever is logged in */
  logins?: Login<Launch>
  /** what the first screen is opened with */
  params?: (sent: Sent) => object | undefined
  /** sends what the first screen will ask for first */
  asks?: (params: any, launch: Launch) => unknown
  close: (way: Way) => void
  /** nothing of a launch is left when the page is closed: the host may keep the page for its next one */
  startsAnew?: boolean
}

export type LoginState = {
  state: 'waiting' | 'in' | 'failed'
  /** while it has failed */
  lost?: {why: Failure; again: () => void}
  /** goes up with each launch that is logged in, and with each other user: screens then begin anew */
  turn: number
  /** goes up when another user comes: nothing of the page stays */
  users: number
  /** another user has come while newer pages lay over this one, which draws nothing until its turn comes */
  rests: boolean
  launch?: unknown
  params?: object
}

type Screen = {overlays: number; mayLeave?: MayLeave}

/** One page of the host. It lives from the moment the host asks for it, before anything is drawn. */
export function createPage<Launch>(settings: PageSettings<Launch>, properties: Sent) {
  const {event, reads, logins, params, asks, close, startsAnew} = settings
  const id = newPageId()
  const login = createStore<LoginState>(() => ({state: 'waiting', turn: 0, users: 0, rests: false}))
  const screens = new Map<string, Screen>()
  const mayClose = createGate(1000)
  let navigation: NavigationContainerRef<any> | null = null
  let pending = 0
  let taken = 0
  let latest = 0
  let leaving = false
  let stopResting = (): void => undefined

  function begin(): void {
    stopResting()
    login.setState(({turn}) => ({state: 'in', turn: turn + 1, rests: false}))
  }

  /** The host says some launches twice: as properties, and then by the event. */
  let said: string | undefined
  let logInAgain = () => {}

  function take(sent: Sent): void {
    const launch = reads(sent, login.getState().launch as Launch | undefined)
    const again = said === JSON.stringify(launch)
    said = undefined
    if (!launch || again) return
    if (startsAnew && login.getState().turn > 0) touchPage(id)
    logInAgain = () => logIn(sent, launch)
    logInAgain()
  }

  function logIn(sent: Sent, launch: Launch): void {
    let given = params?.(sent)
    const mine = (taken += 1)
    login.setState(({turn, state}) => ({launch, params: given, state: turn > 0 ? state : 'waiting', lost: undefined}))
    const done = (result: LoggedIn) => {
      pending -= 1
      // Of two launches whose logins end together the newer one stays.
      if (result === true && mine > latest) {
        latest = mine
        // A ticket that has been traded may tell what the page was opened for.
        const told = params?.(sent)
        if (JSON.stringify(told) !== JSON.stringify(given)) login.setState({params: (given = told)})
        if (asks) askAhead(() => asks(given, launch))
        begin()
      } else if (pending === 0 && login.getState().turn === 0) {
        const why = result instanceof Failure ? result : new Failure()
        login.setState({state: 'failed', lost: {why, again: () => logInAgain()}})
      }
    }
    pending += 1
    const result = logins?.login(launch) ?? true
    if (typeof result === 'boolean') done(result)
    else void result.then(done)
  }

  const offs = [
    hearLaunches(event, take),
    logins?.onChange(otherUser => {
      stopResting()
      const begins = pending === 0 && login.getState().turn > 0
      if (otherUser) login.setState(({users}) => ({users: users + 1, rests: begins}))
      if (login.getState().rests) stopResting = inTurnOf(id, begin)
      else if (begins) begin()
    }),
    openPage({id, back: () => back('key')}),
  ]
  if (Object.keys(properties).length > 0) {
    take(properties)
    said = JSON.stringify(reads(properties))
  }

  function closePage(way: Way): void {
    if (!mayClose()) return
    close(way)
    if (!startsAnew) return
    const {launch} = login.getState()
    setTimeout(() => {
      if (login.getState().launch !== launch) return
      login.setState({launch: undefined, params: undefined})
      sinkPage(id)
    }, 200)
  }

  function leave(way: Way = 'control'): void {
    if (navigation?.canGoBack()) navigation.goBack()
    else closePage(way)
  }

  /** The work on a screen is done. The host closes what lies on top, so a covered page waits until it is seen. */
  function finish(): void {
    if (navigation?.canGoBack()) return navigation.goBack()
    const route = navigation?.getCurrentRoute()?.key
    offs.push(whenInFront(id, () => navigation?.getCurrentRoute()?.key === route && closePage('control')))
  }

  function back(way: Way): void {
    const route = navigation?.getCurrentRoute()?.key ?? ''
    const screen = screens.get(route)
    if (closeTopOverlay(id) || (screen && closeTopOverlay(screen.overlays))) return
    if (!screen?.mayLeave) return leave(way)
    if (leaving) return
    const answer = screen.mayLeave(way)
    if (typeof answer === 'boolean') return answer ? leave(way) : undefined
    leaving = true
    void answer
      .catch(() => true)
      .then(may => {
        leaving = false
        if (may && navigation?.getCurrentRoute()?.key === route) leave(way)
      })
  }

  return {
    id,
    login,
    screens,
    events: new EventBus(),
    back,
    finish,
    close: () => closePage('control'),
    touch: () => touchPage(id),
    /** by the newest launch */
    logInAgain: () => logInAgain(),
    /** whether a swipe may begin to go back */
    swipes: (): boolean => {
      const screen = screens.get(navigation?.getCurrentRoute()?.key ?? '')
      return !!navigation?.canGoBack() && !isCovered(id) && !(screen && isCovered(screen.overlays))
    },
    navigator: (ref: NavigationContainerRef<any> | null): void => {
      navigation = ref
    },
    /** opens the first screen anew, with what the newest launch says */
    restart: (name: string, given: object): void =>
      navigation?.dispatch(CommonActions.reset({index: 0, routes: [{name, params: given}]})),
    end(): void {
      stopResting()
      offs.forEach(off => off?.())
    },
  }
}

export type Page = ReturnType<typeof createPage>
