import {createStore} from 'zustand'
import {Failure} from '../http/envelope'
import {askAhead} from '../http/send'
import {overlaysOn} from '../ui/overlays/overlays'
import {sinkPage, touchPage} from '../ui/overlays/pages'
import {hearLaunches, type Sent} from './launches'
import type {LoggedIn, Login} from './login'

/*
 * The pages of a sub-app share one session, which the newest launch settles. For another company the open screens ask
 * anew. For another user each page goes back to a fresh first screen, so that nothing of the last one stays.
 */

/** What a page does with its launches. */
export type LaunchSettings<Launch> = {
  event: string
  /** reads what the host sends, `before` being the page's launch until now; nothing where it can't be used */
  reads: (sent: Sent, before?: Launch) => Launch | undefined
  /** without it the page goes by whoever is logged in */
  logins?: Login<Launch>
  /** what the first screen is opened with */
  params?: (sent: Sent) => object | undefined
  /** sends what the first screen will ask for first */
  asks?: (params: any, launch: Launch) => unknown
  /** what a launch is for. Nothing of it is left when the page is closed: the host may keep the page for its next one. */
  startsAnewFor?: (launch: Launch) => unknown
}

export type LoginState = {
  /** Once somebody is `in`, it stays that. */
  state: 'waiting' | 'failed' | 'in'
  /** why it has failed, and what tries it once more */
  lost?: {why: Failure; again: () => void}
  /** goes up whenever the screens begin anew; 0 until somebody has been logged in */
  turn: number
  /** goes up when another user comes, or when it is opened for something else: nothing of the page stays */
  fresh: number
  /** what it is open for */
  launch?: unknown
  params?: object
}

/** How long the host may take until its first word, in ms. */
const patience = 3000

/** Hears a page's launches from now on, logs in by them, and sends the first request. `id` is the page's own. */
export function createPageLogin<Launch>(id: number, settings: LaunchSettings<Launch>, properties: Sent) {
  const {event, reads, logins, params, asks, startsAnewFor} = settings
  const store = createStore<LoginState>(() => ({state: 'waiting', turn: 0, fresh: 0}))
  const now = store.getState
  const isInUse = (): boolean => now().turn > 0
  /** its own logins that can still open the page, oldest first */
  let underWay: object[] = []
  let logInAgain = (): void => undefined

  const begin = (): void => store.setState(({turn}) => ({state: 'in', turn: turn + 1}))

  const subjectOf = (launch: Launch, given?: object): string => JSON.stringify(startsAnewFor ? startsAnewFor(launch) : given)

  function openFor(launch: Launch, given?: object): void {
    const {launch: before, params: opened, fresh} = now()
    // Said once more, it takes nobody from what he is writing.
    const stays = !opened || subjectOf(launch, given) === subjectOf(before as Launch, opened)
    store.setState({launch, params: given, fresh: stays ? fresh : fresh + 1})
  }

  function logIn(sent: Sent, launch: Launch): void {
    const given = params?.(sent)
    const mine = {}
    underWay = [...underWay, mine]
    const login = logins?.login(launch) ?? true
    // A ticket may tell only then what the page is opened for, so a page in use stays as it is until the login has ended.
    const waits = isInUse() && typeof login !== 'boolean'
    if (!waits) openFor(launch, given)
    if (!isInUse()) store.setState({state: 'waiting', lost: undefined})

    function ended(result: LoggedIn): void {
      const place = underWay.indexOf(mine)
      // A newer launch has opened the page.
      if (place < 0) return
      underWay = result === true ? underWay.slice(place + 1) : underWay.filter(other => other !== mine)
      if (result === true) {
        const told = params?.(sent)
        if (waits || JSON.stringify(told) !== JSON.stringify(given)) openFor(launch, told)
        if (asks) askAhead(() => asks(told, launch))
        begin()
      } else if (isInUse()) {
        if (result && result.unsaid) overlaysOn(() => id).toast(result.unsaid)
      } else if (underWay.length === 0) {
        store.setState({state: 'failed', lost: {why: result || new Failure(), again: logInAgain}})
      }
    }
    if (typeof login === 'boolean') ended(login)
    else void login.then(ended)
  }

  /** The host says some launches twice: as properties, and then by the event. */
  let said: string | undefined

  function take(sent: Sent): void {
    const launch = reads(sent, now().launch as Launch | undefined)
    const isRepeated = said === JSON.stringify(launch)
    said = undefined
    if (!launch || isRepeated) return
    if (startsAnewFor && isInUse()) touchPage(id)
    logInAgain = () => logIn(sent, launch)
    logInAgain()
  }

  /** The session is another user's, or the same one's for another company. */
  function follow(otherUser: boolean): void {
    // What it is opened for is another thing in another company.
    const isOpenedAnew = underWay.length > 0 && now().params !== undefined
    if (otherUser || isOpenedAnew) store.setState(({fresh}) => ({fresh: fresh + 1}))
    // For another company it begins with its own login, where that is under way.
    if (isInUse() && (otherUser || underWay.length === 0)) begin()
  }

  const stopHearing = hearLaunches(event, take)
  const stopFollowing = logins?.onChange(follow)
  if (Object.keys(properties).length > 0) {
    take(properties)
    said = JSON.stringify(reads(properties))
  }
  /** Without a word from the host, a page that needs to know no more than its user goes by whoever is logged in. */
  function goOn(): void {
    if (!now().launch && logins?.isHeld?.()) take({})
  }
  const silence = !params && logins?.isHeld ? setTimeout(goOn, patience) : undefined

  return {
    store,
    /** by the newest launch */
    logInAgain: (): void => logInAgain(),
    /** The host has closed the page, and may keep it for its next launch. */
    closed(): void {
      if (!startsAnewFor) return
      const {launch} = now()
      setTimeout(() => {
        if (now().launch !== launch) return
        store.setState({launch: undefined, params: undefined})
        sinkPage(id)
      }, 200)
    },
    end(): void {
      clearTimeout(silence)
      stopHearing()
      stopFollowing?.()
    },
  }
}
