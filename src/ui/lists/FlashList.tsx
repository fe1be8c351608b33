import {FlashList as List, type FlashListProps, type FlashListRef} from '@shopify/flash-list'
import type {Ref} from 'react'

export type {FlashListProps, FlashListRef}

type Props<Row> = FlashListProps<Row> & {ref?: Ref<FlashListRef<Row>>}

/** The library's list, which may ask once more for rows that have just left it. They are drawn as nothing. */
export const FlashList = <Row,>({renderItem, keyExtractor, getItemType, ...list}: Props<Row>) => (
  <List
    {...list}
    renderItem={cell => (cell.item === undefined ? null : (renderItem?.(cell) ?? null))}
    keyExtractor={(row, at) => (row === undefined ? undefined : keyExtractor?.(row, at)) ?? String(at)}
    getItemType={getItemType && ((row, at, extra) => (row === undefined ? undefined : getItemType(row, at, extra)))}
  />
)
