import {Text} from 'react-native'
import {act, create, type ReactTestRenderer} from 'react-test-renderer'
import {FlashList} from './FlashList'

// As the library does for a moment when a list gets shorter.
jest.mock('@shopify/flash-list', () => ({
  FlashList: ({data, renderItem, keyExtractor, getItemType}: any) =>
    [...data, undefined].map((item, index) => {
      keyExtractor(item, index)
      getItemType(item, index)
      return renderItem({item, index})
    }),
}))

test('a row that has just left its list is drawn as nothing', async () => {
  let page: ReactTestRenderer | undefined
  await act(async () => {
    page = create(
      <FlashList
        data={[{name: 'Anna'}]}
        keyExtractor={({name}) => name}
        getItemType={({name}) => name}
        renderItem={({item}) => <Text key={item.name}>{item.name}</Text>}
      />,
    )
  })
  expect(page?.root.findAllByType(Text).map(({props}) => props.children)).toEqual(['Anna'])
})
