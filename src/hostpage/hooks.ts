import {useIsFocused, useNavigation, useRoute} from '@react-navigation/native'
import {createContext, use, useEffect, useEffectEvent, useRef} from 'react'
import {useStore} from 'zustand'
import {useOverlays} from '../ui/overlays/overlays'
import {frontPage, useIsFrontPage} from '../ui/overlays/pages'
import type {MayLeave, Page, Way} from './page'
import type {LoginState} from './pageLogin'
import {begunBy} from './session'

/*
 * What a screen knows of the host page that it stands on, and how it is left. Back goes a screen back and, at the first
 * one, asks the host to close the page; the phone's key closes the top drawer before anything else. To return to a list
 * that is already in the stack, `popTo` it: `navigate` would push another one.
 */

export const PageContext = createContext<Page | undefined>(undefined)

export function usePage(): Page {
  const page = use(PageContext)
  if (!page) throw new Error('drawn outside a host page')
  return page
}

/**
 * Runs `begin` as soon as somebody is logged in, and again whenever the host launches the page anew or another user
 * comes. It is the same for a page's first screen and for those above it.
 */
export function useLogin<Launch = unknown>(begin?: (launch: Launch) => void): LoginState['state'] {
  const {state, turn, launch} = useStore(usePage().login)
  const latest = useEffectEvent(() => begin?.(launch as Launch))
  useEffect(() => {
    if (turn > 0) latest()
  }, [turn])
  return state
}

/**
 * For a screen that sends what its user has written or chosen: `if (!isMine()) return`. Another page may have logged in
 * the same user for another company meanwhile. He is told that nothing was sent.
 */
export function useIsMine(ownerNow: () => string): () => boolean {
  const {toast} = useOverlays()
  const check = useRef<() => boolean>(undefined)
  useLogin(() => {
    check.current ??= begunBy(ownerNow)
  })
  return () => {
    const isMine = check.current?.() ?? true
    if (!isMine) toast('当前公司已切换，请重新打开页面')
    return isMine
  }
}

/** Logs in once more, where the servers couldn't be reached. */
export const useLoginAgain = (): (() => void) => usePage().logInAgain

/** Tells whether this screen is still open, maybe below another one, and it is still the same user's. */
export function useIsOpen(): () => boolean {
  const {screens} = usePage()
  const {key} = useRoute()
  return () => screens.has(key)
}

/** Tells whether the user is still on this screen, and it is still the same user's. */
export function useIsHere(): () => boolean {
  const isOpen = useIsOpen()
  const navigation = useNavigation()
  // Once another user has come, the former one's navigator still takes its last screen for the one on show.
  return () => isOpen() && navigation.isFocused()
}

/**
 * Tells whether the user is still on this screen, and no newer page of ours lies over it. The host opens its own pages
 * on top of everything, so whoever has waited for something asks this first.
 */
export function useIsSeen(): () => boolean {
  const {id} = usePage()
  const isHere = useIsHere()
  return () => isHere() && frontPage()?.id === id
}

/** For what goes on only while the user sees the screen. */
export function useInSight(): boolean {
  const isFront = useIsFrontPage(usePage().id)
  return useIsFocused() && isFront
}

/**
 * For the title bar's arrow: goes back a screen, or has the host close the page. With `mayLeave` the screen is asked
 * first, whichever way the user leaves.
 */
export function useBack(mayLeave?: MayLeave): () => void {
  const page = usePage()
  const isHere = useIsHere()
  const {key} = useRoute()
  const latest = useEffectEvent((way: Way) => mayLeave?.(way) ?? true)
  const asks = mayLeave !== undefined
  useEffect(() => {
    const screen = page.screens.get(key)
    if (!asks || !screen) return
    screen.mayLeave = way => latest(way)
    return () => {
      screen.mayLeave = undefined
    }
  }, [page, key, asks])
  // The second of two quick taps comes from a screen that has already gone, and would take the next one along.
  return () => isHere() && page.back('control')
}

/** Leaves without asking: the work is done. A screen that lies below another one goes once that has gone. */
export function useLeave(): () => void {
  const page = usePage()
  const isHere = useIsHere()
  const navigation = useNavigation()
  return () => {
    if (isHere()) page.finish()
    else navigation.addListener('focus', page.finish)
  }
}

/** The page's launch. Screens are drawn only with one where the sub-app says what it `startsAnewFor`. */
export const useLaunch = <Launch>(): Launch => useStore(usePage().login, ({launch}) => launch as Launch)

/** Asks the host to close the page, whatever lies on it. */
export const useClosePage = (): (() => void) => usePage().close

/**
 * What the screens of one page tell each other: `const {useTell, useTold} = pageEvents<{saved: {id: string}}>()`.
 * Other pages don't hear it.
 */
export const pageEvents = <Events extends object>() => ({
  useTell() {
    const {events} = usePage()
    return <Name extends string & keyof Events>(name: Name, told: Events[Name]): void => void events.$emit(name, told)
  },
  useTold<Name extends string & keyof Events>(name: Name, take: (told: Events[Name]) => void): void {
    const {events} = usePage()
    const latest = useEffectEvent(take)
    useEffect(() => events.$on(name, (told: Events[Name]) => latest(told)), [events, name])
  },
})
