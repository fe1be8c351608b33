import type {ReactElement} from 'react'
import {Text} from 'react-native'
import {act, create, type ReactTestRenderer} from 'react-test-renderer'
import {List} from './List'

type Row = {id: string; text: string}

test('a list draws rows that are new or have changed, and all of them where they are to look different', () => {
  const drawn: string[] = []
  const drawing = (mark: string) => (row: Row) => {
    drawn.push(row.id)
    return <Text>{mark + row.text}</Text>
  }
  const [a, b] = [
    {id: 'a', text: 'one'},
    {id: 'b', text: 'two'},
  ]
  let list: ReactTestRenderer
  const show = (rows: Row[], draw: (row: Row) => ReactElement) =>
    act(() => {
      const element = <List rows={rows} keyOf={({id}) => id} draw={draw} />
      if (list) list.update(element)
      else list = create(element)
    })
  const seen = () => list.root.findAllByType(Text).map(text => text.props.children)

  const plain = drawing('')
  show([a, b], plain)
  drawn.length = 0
  show([{id: 'c', text: 'new'}, a, {...b, text: 'changed'}], plain)
  expect(seen()).toEqual(['new', 'one', 'changed'])
  expect(drawn).toEqual(['c', 'b'])

  show([a, b], drawing('> '))
  expect(seen()).toEqual(['> one', '> two'])
  act(() => list.unmount())
})
