import {createContext, use, useEffect, useState, type ReactNode} from 'react'
import {Animated, StyleSheet, View} from 'react-native'
import {useStore} from 'zustand'
import {statusBarHeight} from '../device/host'
import {colours} from '../ui/colours'
import {dimming} from '../ui/overlays/OverlayHost'
import {useDimmedFrom, type Side} from '../ui/overlays/overlays'
import {useGlide} from '../ui/useGlide'
import type {EventBus} from './EventBus'
import {usePage} from './hooks'

type BarHeights = {statusBar: number; bottomSafeAreaHeight: number}

/** The strips of a page in the places of the phone's own bars. */
export type Strips<Launch> = {
  /** colour of the top strip at start; without one it is a gradient */
  top?: string
  bottom: string
  /** carries `changeStatusBarColor` and `changeBottomSafeAreaColor`, for pages that follow them; each launch takes back the first */
  recolouredBy?: EventBus
  heights: (launch: Launch) => BarHeights
}

const gradient = `linear-gradient(to right, ${colours.sky.join(', ')})`

const TopStrip = createContext(0)

/** What a title bar still has to leave free for the phone's status bar: nothing where the page's strip does. */
export const useStatusBarGap = (): number => Math.max(0, statusBarHeight() - use(TopStrip))

/** For what begins lower on the screen, and leaves nothing free for the status bar. */
export const BelowStatusBar = ({children}: {children: ReactNode}) => <TopStrip value={Infinity}>{children}</TopStrip>

type Colours = {top: string; bottom: string}

const CoverStrips = createContext<((colours: Colours) => () => void) | undefined>(undefined)

/** The strips have these colours as long as the caller is there, and then their former ones. The newest caller counts. */
export function useStripColours(top: string, bottom = top): void {
  const cover = use(CoverStrips)
  useEffect(() => cover?.({top, bottom}), [cover, top, bottom])
}

const DimStrips = createContext<((from: readonly Side[]) => () => void) | undefined>(undefined)

/** Dims the strips along with a screen, as long as it is the one on show. Things lie over it that came from these edges. */
export function useDimmedStrips(from: readonly Side[], isShown: boolean): void {
  const dim = use(DimStrips)
  useEffect(() => (isShown && from.length > 0 ? dim?.(from) : undefined), [dim, from, isShown])
}

/** What lies over the screens and over the strips changes as one: a strip is under all that has come since its own `side`. */
function Shade({from, side}: {from: readonly Side[]; side: Side}) {
  const above = from.length - 1 - from.lastIndexOf(side)
  const shown = useGlide(1 - (1 - dimming) ** above, 200)
  return <Animated.View style={[StyleSheet.absoluteFill, {backgroundColor: colours.black, opacity: shown}]} />
}

/** What the newest of several callers wants, each of which takes its own wish back. */
function useWishes<Wish>() {
  const [wishes, setWishes] = useState<readonly {wish: Wish}[]>([])
  const [add] = useState(() => (wish: Wish) => {
    const own = {wish}
    setWishes(all => [...all, own])
    return () => setWishes(all => all.filter(one => one !== own))
  })
  return [wishes.at(-1)?.wish, add] as const
}

type Props<Launch> = {
  strips: Strips<Launch>
  children: ReactNode
}

/** A page between its two strips. */
export function StripFrame<Launch>({strips, children}: Props<Launch>) {
  const page = usePage()
  const launch = useStore(page.login).launch as Launch | undefined
  const [top, setTop] = useState(strips.top)
  const [bottom, setBottom] = useState(strips.bottom)
  const [seen, setSeen] = useState(launch)
  const [covered, cover] = useWishes<Colours>()
  const [ofScreen, dim] = useWishes<readonly Side[]>()
  const ofPage = useDimmedFrom(page.id)
  const from = [...(ofScreen ?? []), ...ofPage]
  const shown = covered ?? {top, bottom}
  const heights = launch ? strips.heights(launch) : {statusBar: 0, bottomSafeAreaHeight: 0}
  if (launch !== seen) {
    setSeen(launch)
    setTop(strips.top)
  }
  useEffect(() => {
    const offs = [
      strips.recolouredBy?.$on('changeStatusBarColor', setTop),
      strips.recolouredBy?.$on('changeBottomSafeAreaColor', setBottom),
    ]
    return () => offs.forEach(off => off?.())
  }, [strips])

  return (
    <>
      <View style={[{height: heights.statusBar}, shown.top ? {backgroundColor: shown.top} : {backgroundImage: gradient}]}>
        <Shade from={from} side="top" />
      </View>
      <TopStrip value={heights.statusBar}>
        <CoverStrips value={cover}>
          <DimStrips value={dim}>
            <View style={styles.middle}>{children}</View>
          </DimStrips>
        </CoverStrips>
      </TopStrip>
      {/* A sheet goes on to the edge of the phone. */}
      <View
        style={{height: heights.bottomSafeAreaHeight, backgroundColor: from.includes('bottom') ? colours.white : shown.bottom}}>
        <Shade from={from} side="bottom" />
      </View>
    </>
  )
}

const styles = StyleSheet.create({middle: {flex: 1}})
