import {FlatList} from 'react-native'
import type {ListProps} from '../../src/ui/lists/List'

/** Takes the place of `List` where the benchmark asks what the same rows would cost in a list that nobody has cared for. */
export const List = <Row,>({rows, keyOf, draw, heightOf: _heightOf, ...list}: ListProps<Row>) => (
  <FlatList {...list} data={rows} keyExtractor={keyOf} renderItem={({item}) => draw(item)} />
)
