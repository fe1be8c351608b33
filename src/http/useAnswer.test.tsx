import {Text} from 'react-native'
import {act, create, type ReactTestRenderer} from 'react-test-renderer'
import {askAgain, useAnswer} from './useAnswer'

test('a screen that is opened again asks again, and doesn’t wait for an answer that was lost', async () => {
  const ask = jest.fn(async () => ({data: 'here'})).mockReturnValueOnce(new Promise(() => undefined))
  const Page = () => <Text>{useAnswer(['lost'], ask).data ?? 'nothing'}</Text>
  let page: ReactTestRenderer | undefined
  for (const shown of ['nothing', 'here']) {
    await act(async () => {
      page = create(<Page />)
    })
    expect(page?.root.findByType(Text).props.children).toBe(shown)
    await act(async () => page?.unmount())
  }
})

test('what has changed while its first answer was on its way is asked for again, and shown as it is by now', async () => {
  const answers: ((reply: {data: string}) => void)[] = []
  const ask = () => new Promise<{data: string}>(resolve => answers.push(resolve))
  const Page = () => <Text>{useAnswer(['teams'], ask).data ?? 'nothing'}</Text>
  let page: ReactTestRenderer | undefined
  await act(async () => {
    page = create(<Page />)
  })
  await act(async () => askAgain(['teams']))
  expect(answers).toHaveLength(2)
  const shown: unknown[] = []
  for (const [at, data] of ['before', 'by now'].entries()) {
    await act(async () => answers[at]!({data}))
    shown.push(page?.root.findByType(Text).props.children)
  }
  expect(shown).toEqual(['nothing', 'by now'])
  await act(async () => page?.unmount())
})
