import {use, useState, type ReactElement} from 'react'
import {StyleSheet, View} from 'react-native'
import {useStore} from 'zustand'
import {LoginTurn} from '../../http/useAnswer'
import {AskAgain, Blank} from '../Blank'
import {Busy} from '../Busy'
import {colours} from '../colours'
import {Text} from '../Text'
import {List, type ListProps} from './List'
import {usePager, type Pager} from './pager'
import {Refresh} from './Refresh'

type Props<Row> = {
  pager: Pager
  /** what stands in the place of the rows when there are none */
  empty: ReactElement
  /** the last line, once no further rows exist */
  endText?: string
  /** the rows say themselves that there is nothing yet, or why */
  withoutLastLine?: boolean
  /** without rows there is less room, as above the keyboard */
  small?: boolean
} & Omit<ListProps<Row>, 'refreshing' | 'onRefresh' | 'onEndReached'>

/** What a list shows without rows: that it waits, that it couldn't be loaded, or that there is nothing. */
export function NoRows({pager, empty, small}: {pager: Pager; empty: ReactElement; small?: boolean}) {
  const {state, refreshing, loading, why} = usePager(pager)
  if (refreshing) return null
  if (loading || state === 'waiting') return <Blank small={small} waits />
  return state === 'failed' ? <Blank small={small} failed={why ?? true} again={() => void pager.first()} /> : empty
}

/** Rows that come page by page: pulled down it asks for the first page, near its end for the next one. */
export function PagedList<Row>({pager, rows, empty, endText, withoutLastLine, small, ...list}: Props<Row>) {
  // Whatever else the pager says concerns the last line, and leaves the list as it is.
  const refreshing = useStore(pager.store, now => now.refreshing)
  const [reachedAt, setReachedAt] = useState<number>()
  const isLoggedIn = use(LoginTurn) !== ''

  function reachEnd() {
    setReachedAt(rows.length)
    void pager.more()
  }

  // Before somebody is logged in the servers would refuse. The login asks by itself.
  const pull = () => void (isLoggedIn && pager.pull())

  const footer = <LastLine pager={pager} reached={reachedAt === rows.length} endText={endText} />
  return (
    <List
      {...list}
      rows={rows}
      ListEmptyComponent={<NoRows small={small} pager={pager} empty={empty} />}
      ListFooterComponent={rows.length > 0 && !withoutLastLine ? footer : undefined}
      onEndReached={rows.length > 0 ? reachEnd : undefined}
      refreshControl={<Refresh refreshing={refreshing} onRefresh={pull} />}
    />
  )
}

type LastLineProps = Pick<Props<unknown>, 'pager' | 'endText'> & {reached: boolean}

function LastLine({pager, reached, endText}: LastLineProps) {
  const {state, refreshing, loading, more, ended, lost, why} = usePager(pager)
  const again = lost ? pager.more : state === 'failed' ? pager.first : undefined
  // A sign that turns below the screen would cost each frame.
  const onItsWay = !refreshing && (loading || (more && reached))
  return (
    <View style={styles.footer}>
      {ended ? (
        <Text style={styles.end}>{endText}</Text>
      ) : onItsWay ? (
        <Busy small text="数据加载中..." />
      ) : (
        again && <AskAgain failed={why} onPress={() => void again()} />
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  footer: {height: 48, alignItems: 'center', justifyContent: 'center'},
  end: {fontSize: 13, color: colours.content},
})
