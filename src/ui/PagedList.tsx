import {FlashList, type FlashListProps, type FlashListRef} from '@shopify/flash-list'
import type {ReactElement, Ref} from 'react'
import {StyleSheet, View} from 'react-native'
import {RefreshControl} from '../device/refresh'
import {Busy} from './Busy'
import {colours} from './colours'
import type {Pager} from './pager'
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
  endText: string
  ref?: Ref<PagedListRef<Row>>
} & Pick<FlashListProps<Row>, 'onEndReachedThreshold' | 'ListHeaderComponent' | 'contentContainerStyle' | 'getItemType'>

/** Rows that come page by page: pulled down it asks for the first page, near its end for the next one. */
export function PagedList<Row>({pager, rows, keyOf, draw, empty, failed = empty, endText, ...list}: Props<Row>) {
  const {state, refreshing, loading, more, ended} = pager.usePager(now => now)
  const nothing = loading || state === 'waiting' ? <Busy /> : state === 'failed' ? failed : empty
  const footer = ended ? <Text style={styles.end}>{endText}</Text> : loading || more ? <Busy small /> : null

  return (
    <FlashList
      {...list}
      data={rows}
      keyExtractor={keyOf}
      renderItem={({item}) => draw(item)}
      ListEmptyComponent={<View style={styles.empty}>{refreshing ? null : nothing}</View>}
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
  end: {fontSize: 13, color: colours.tips},
})
