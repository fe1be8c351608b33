import {createStore} from 'zustand'
import {Failure} from '../http/envelope'
import {askAhead} from '../http/send'
import {overlaysOn} from '../ui/overlays/overlays'
import {inTurnOf, touchPage} from '../ui/overlays/pages'
import {hearLaunches, type Sent} from './launches'
import type {LoggedIn, Login} from './login'

/*
 * The pages of a sub-app share one session, which the newest launch settles. For another company the open screens ask
 * anew. For another user each page goes back to a fresh first screen, so that nothing of the last one stays: the page
 * in sight at once, those below it one after another.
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
  state: 'waiting' | 'in' | 'failed'
  /** while it has failed */
  lost?: {why: Failure; again: () => void}
  /** goes up with each launch that is logged in, and with each other user: screens then begin anew */
  turn: number
  /** goes up when another user comes, or when it is opened for something else: nothing of the page stays */
  fresh: number
  /** another user has come while newer pages lay over this one, which draws nothing until its turn comes */
  rests: boolean
  launch?: unknown
  params?: object
}

/** How long the host may take until its first word, in ms. */
const patience = 3000

/**
 * Hears a page's launches from now on, logs in by them, and sends the first request. `id` is the page's own, and
 * `hasGoneOn` tells whether its first screen lies below another one, or a drawer.
 */
export function createPageLogin<Launch>(
  id: number,
  settings: LaunchSettings<Launch>,
  properties: Sent,
  hasGoneOn: () => boolean,
) {
  const {event, reads, logins, params, asks, startsAnewFor} = settings
  const store = createStore<LoginState>(() => ({state: 'waiting', turn: 0, fresh: 0, rests: false}))
  const now = store.getState
  /** Launches are numbered: of two whose logins end together the newer one stays. */
  let newest = 0
  let loggedInBy = 0
  /** how many logins haven't ended */
  let underWay = 0
  let logInAgain = (): void => undefined
  let stopResting = (): void => undefined

  function begin(): void {
    stopResting()
    store.setState(({turn}) => ({state: 'in', turn: turn + 1, rests: false}))
  }

  const subjectOf = (launch: Launch, given?: object): string => JSON.stringify(startsAnewFor ? startsAnewFor(launch) : given)

  function openFor(launch: Launch, given?: object): void {
    const {launch: before, params: opened, fresh} = now()
    // Said once more, it takes nobody from what he is writing in a drawer or on a further screen.
    const stays = !opened || (hasGoneOn() && subjectOf(launch, given) === subjectOf(before as Launch, opened))
    store.setState({launch, params: given, fresh: stays ? fresh : fresh + 1})
  }

  function logIn(sent: Sent, launch: Launch): void {
    const given = params?.(sent)
    const mine = (newest += 1)
    underWay += 1
    const login = logins?.login(launch) ?? true
    // A ticket may tell only then what the page is opened for, so a page in use stays as it is until the login has ended.
    const waits = typeof login !== 'boolean' && now().turn > 0
    if (!waits) openFor(launch, given)
    if (now().turn === 0) store.setState({state: 'waiting', lost: undefined})

    const done = (result: LoggedIn) => {
      underWay -= 1
      if (result === true && mine > loggedInBy) {
        loggedInBy = mine
        const told = params?.(sent)
        if (waits || JSON.stringify(told) !== JSON.stringify(given)) openFor(launch, told)
        if (asks) askAhead(() => asks(told, launch))
        begin()
      } else if (waits && result instanceof Failure && result.unsaid) {
        overlaysOn(() => id).toast(result.unsaid)
      } else if (underWay === 0 && now().turn === 0) {
        const why = result instanceof Failure ? result : new Failure()
        store.setState({state: 'failed', lost: {why, again: () => logInAgain()}})
      }
    }
    if (typeof login === 'boolean') done(login)
    else void login.then(done)
  }

  /** The host says some launches twice: as properties, and then by the event. */
  let said: string | undefined

  function take(sent: Sent): void {
    const launch = reads(sent, now().launch as Launch | undefined)
    const isRepeated = said === JSON.stringify(launch)
    said = undefined
    if (!launch || isRepeated) return
    if (startsAnewFor && now().turn > 0) touchPage(id)
    logInAgain = () => logIn(sent, launch)
    logInAgain()
  }

  const stopHearing = hearLaunches(event, take)
  const stopFollowing = logins?.onChange(otherUser => {
    stopResting()
    const begins = underWay === 0 && now().turn > 0
    if (otherUser) store.setState(({fresh}) => ({fresh: fresh + 1, rests: begins}))
    if (now().rests) stopResting = inTurnOf(id, begin)
    else if (begins) begin()
  })
  if (Object.keys(properties).length > 0) {
    take(properties)
    said = JSON.stringify(reads(properties))
  }
  /** Without a word from the host, a page that needs to know no more than its user goes by whoever is logged in. */
  function goOn(): void {
    if (newest === 0 && logins?.isHeld?.()) take({})
  }
  const silence = !params && logins?.isHeld ? setTimeout(goOn, patience) : undefined

  return {
    store,
    /** by the newest launch */
    logInAgain: (): void => logInAgain(),
    end(): void {
      clearTimeout(silence)
      stopResting()
      stopHearing()
      stopFollowing?.()
    },
  }
}
