import {createContext, use, useEffect, useState, type ReactNode} from 'react'
import {StyleSheet, View} from 'react-native'
import {statusBarHeight} from '../device/host'
import type {EventBus} from './EventBus'

export type BarHeights = {statusBar: number; bottomSafeAreaHeight: number}

/** The strips of a page in the places of the phone's own bars. */
export type Strips<Launch> = {
  /** colour of the top strip at start; without one it is a gradient */
  top?: string
  bottom: string
  /** carries `changeStatusBarColor` and `changeBottomSafeAreaColor`, for pages that follow them */
  recolouredBy?: EventBus
  /** every launch gives the top strip its first colour back */
  resetsTop: boolean
  heights: (launch: Launch) => BarHeights
}

const gradient = 'linear-gradient(to right, rgba(208,232,248,1), rgba(225,238,250,1), #EDF0FB)'

const TopStrip = createContext(0)

/** What a title bar still has to leave free for the phone's status bar: nothing where the page's strip does. */
export const useStatusBarGap = (): number => Math.max(0, statusBarHeight() - use(TopStrip))

type Props<Launch> = {
  strips: Strips<Launch>
  /** hears the page's launches before its first screen does */
  onLaunch: (listener: (launch: Launch) => void) => () => void
  children: ReactNode
}

/** A page between its two strips. */
export function StripFrame<Launch>({strips, onLaunch, children}: Props<Launch>) {
  const [top, setTop] = useState(strips.top)
  const [bottom, setBottom] = useState(strips.bottom)
  const [heights, setHeights] = useState<BarHeights>({statusBar: 0, bottomSafeAreaHeight: 0})

  useEffect(
    () =>
      onLaunch(launch => {
        setHeights(strips.heights(launch))
        if (strips.resetsTop) setTop(strips.top)
      }),
    [onLaunch, strips],
  )
  useEffect(() => {
    const offs = [
      strips.recolouredBy?.$on('changeStatusBarColor', setTop),
      strips.recolouredBy?.$on('changeBottomSafeAreaColor', setBottom),
    ]
    return () => offs.forEach(off => off?.())
  }, [strips])

  return (
    <>
      <View
        style={[{height: heights.statusBar}, top ? {backgroundColor: top} : {backgroundImage: gradient}]}
      />
      <TopStrip value={heights.statusBar}>
        <View style={styles.middle}>{children}</View>
      </TopStrip>
      <View style={{height: heights.bottomSafeAreaHeight, backgroundColor: bottom}} />
    </>
  )
}

const styles = StyleSheet.create({middle: {flex: 1}})
