import {createPeopleLookup} from './lookup'

test('people who are asked for together travel together, and nobody waits for another request in vain', async () => {
  jest.useFakeTimers()
  const asked: string[][] = []
  const answers: (() => void)[] = []
  const people = createPeopleLookup<{id: string}>(ids => {
    asked.push(ids)
    return new Promise(resolve => answers.push(() => resolve(ids.filter(id => id !== 'nobody').map(id => ({id})))))
  })
  for (const id of ['a', 'b', 'a', 'nobody']) people.ask(id)
  jest.advanceTimersByTime(300)
  people.ask('c')
  jest.advanceTimersByTime(300)
  expect(asked).toEqual([['a', 'b', 'nobody']])
  answers[0]!()
  await jest.advanceTimersByTimeAsync(0)
  expect(asked[1]).toEqual(['nobody', 'c'])
  answers[1]!()
  await jest.advanceTimersByTimeAsync(0)
  people.ask('a')
  jest.advanceTimersByTime(300)
  expect(asked).toHaveLength(2)
  jest.useRealTimers()
})
