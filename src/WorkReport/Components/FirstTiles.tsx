import {startTransition, useState, type ReactNode} from 'react'
import {StyleSheet} from 'react-native'
import {colours} from '../../ui/colours'
import {Word} from '../../ui/Press'
import {officeDesign} from '../../ui/scale'
import {Tiles} from '../../ui/Tiles'

/** As many as fill four lines. */
export const shownAtFirst = 20

type Props<One> = {
  people: readonly One[]
  draw: (one: One, place: number) => ReactNode
  /** as in `Tiles` */
  inset?: boolean
  /** further tiles behind them */
  children?: ReactNode
}

/** The first of some people, and the others on request: hundreds of pictures at once would hold the page up. */
export function FirstTiles<One>({people, draw, inset, children}: Props<One>) {
  const [all, showAll] = useState(false)
  // In steps between which the page can be used.
  const open = () => startTransition(() => showAll(true))
  const hasMore = !all && people.length > shownAtFirst
  return (
    <>
      <Tiles inset={inset}>
        {(hasMore ? people.slice(0, shownAtFirst) : people).map(draw)}
        {children}
      </Tiles>
      {hasMore && <Word style={styles.all} onPress={open}>{`查看全部${people.length}人`}</Word>}
    </>
  )
}

const {scaleSize} = officeDesign

const styles = StyleSheet.create({
  all: {padding: scaleSize(12), textAlign: 'center', fontSize: scaleSize(26), color: colours.main},
})
