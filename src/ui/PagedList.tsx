import type {ReactElement, Ref} from 'react'
import {StyleSheet, View} from 'react-native'
import {RefreshControl} from '../device/refresh'
import {Busy} from './Busy'
import {colours} from './colours'
import {FlashList, type FlashListProps, type FlashListRef} from './FlashList'
import {usePager, type Pager} from './pager'
import {Text} from './Text'

export type PagedListRef<Row> = FlashListRef<Row>

type Props<Row> = {
  pager: Pager
  rows: Row[]
  keyOf: (row: Row) => string
  draw: (row: Row) => ReactElement
  /** what stands in the place of the rows when there are none */
  empty: ReactElement
  /** the same where the server couldn't be reached */
  failed?: ReactElement
  /** the last line, once no further rows exist */
  endText?: string
  /** the last line while further rows are on their way */
  waiting?: ReactElement
  ref?: Ref<PagedListRef<Row>>
} & Omit<FlashListProps<Row>, 'data' | 'renderItem' | 'keyExtractor' | 'refreshing' | 'onRefresh' | 'onEndReached'>

/** What a list shows without rows: that it waits, that it couldn't be loaded, or that there is nothing. */
export function NoRows({pager, empty, failed = empty}: {pager: Pager; empty: ReactElement; failed?: ReactElement}) {
  const {state, refreshing, loading} = usePager(pager)
  if (refreshing) return null
  if (loading || state === 'waiting') return <Busy />
  return state === 'failed' ? failed : empty
}

/** Rows that come page by page: pulled down it asks for the first page, near its end for the next one. */
export function PagedList<Row>({pager, rows, keyOf, draw, empty, failed, endText, waiting, ...list}: Props<Row>) {
  const {refreshing, loading, more, ended, lost} = usePager(pager)
  const onItsWay = !refreshing && (loading || more)
  const again = (
    <Text accessibilityRole="button" style={styles.again} onPress={() => void pager.more()}>
      加载失败，点击重试
    </Text>
  )
  const footer = ended ? <Text style={styles.end}>{endText}</Text> : onItsWay ? (waiting ?? <Busy small />) : lost && again

  return (
    <FlashList
      {...list}
      data={rows}
      keyExtractor={keyOf}
      renderItem={({item}) => draw(item)}
      ListEmptyComponent={
        <View style={styles.empty}>
          <NoRows pager={pager} empty={empty} failed={failed} />
        </View>
      }
      ListFooterComponent={rows.length > 0 ? <View style={styles.footer}>{footer}</View> : null}
      onEndReached={rows.length > 0 ? () => void pager.more() : undefined}
      refreshControl={<RefreshControl refreshing={refreshing} onRefresh={() => void pager.pull()} />}
      maintainVisibleContentPosition={{disabled: true}}
      showsVerticalScrollIndicator={false}
    />
  )
}

const styles = StyleSheet.create({
  empty: {alignItems: 'center', paddingTop: 80},
  footer: {height: 48, alignItems: 'center', justifyContent: 'center'},
  again: {padding: 12, fontSize: 13, color: colours.main},
  end: {fontSize: 13, color: colours.tips},
})
