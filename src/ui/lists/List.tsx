import {memo, useEffect, useImperativeHandle, useRef, type ComponentProps, type ReactElement, type Ref} from 'react'
import {FlatList, View, type FlatListProps} from 'react-native'

export type ListRef<Row> = FlatList<Row>

type Drawn<Row> = {row: Row; draw: (row: Row) => ReactElement}

const ListRow = <Row,>({row, draw}: Drawn<Row>) => draw(row)

type CellProps = ComponentProps<NonNullable<FlatListProps<any>['CellRendererComponent']>>

const drawIn = ({children}: CellProps) => (children as [ReactElement<Drawn<unknown>>])[0].props.draw

/** With each few rows that come into sight the list draws all of them anew. Those that haven't changed stay as they are. */
const Cell = memo(
  ({cellKey: _key, index: _index, item: _item, ...view}: CellProps) => <View {...view} />,
  (before, now) => before.item === now.item && drawIn(before) === drawIn(now),
)

export type ListProps<Row> = {
  rows: readonly Row[]
  keyOf: (row: Row, place: number) => string
  /** draws the same for the same row until it is another function */
  draw: (row: Row) => ReactElement
  /** the question that the rows answer: with another one the list begins at its top again */
  answers?: string
  /** where each row's height is known: the list measures none, and finds its way to any */
  heightOf?: (row: Row) => number
  ref?: Ref<ListRef<Row>>
} & Omit<FlatListProps<Row>, 'data' | 'renderItem' | 'keyExtractor' | 'getItemLayout' | 'extraData'>

/** Rows of known heights come a few at a time, so that none holds up a frame. With fewer, quick flings would show gaps. */
const steady = {maxToRenderPerBatch: 4, updateCellsBatchingPeriod: 10, windowSize: 5}

/** Rows of any number, of which those near the screen are drawn. Whoever has gone down keeps his place when rows come in above. */
export function List<Row>({ref, rows, keyOf, draw, answers, heightOf, ...list}: ListProps<Row>) {
  const own = useRef<ListRef<Row>>(null)
  useImperativeHandle(ref, () => own.current!, [])
  // Other rows begin at the top, also where they come within one frame, in which the list would stay where it was.
  const isEmpty = rows.length === 0
  const hadRows = useRef(false)
  useEffect(() => {
    if (hadRows.current) own.current?.scrollToOffset({offset: 0, animated: false})
    hadRows.current = !isEmpty
  }, [isEmpty, answers])

  const places = heightOf && placesOf(rows, heightOf)
  return (
    <FlatList
      ref={own}
      {...(places && steady)}
      maintainVisibleContentPosition={{minIndexForVisible: 0, autoscrollToTopThreshold: 10}}
      showsVerticalScrollIndicator={false}
      // Whoever has just typed a word to search by means the row, not the keyboard.
      keyboardShouldPersistTaps="handled"
      {...list}
      data={rows}
      keyExtractor={keyOf}
      CellRendererComponent={Cell}
      renderItem={({item}) => <ListRow row={item} draw={draw} />}
      getItemLayout={places && ((_, index) => places[index] ?? {index, length: 0, offset: 0})}
    />
  )
}

function placesOf<Row>(rows: readonly Row[], heightOf: (row: Row) => number) {
  let offset = 0
  return rows.map((row, index) => {
    const length = heightOf(row)
    offset += length
    return {index, length, offset: offset - length}
  })
}
