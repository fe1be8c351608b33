import {isUploading, newAttachment} from '../../files/uploads'
import {createForm} from '../../form/form'
import type {Field, FormState, Rules} from '../../form/state'
import {keepUpToDate} from './reload'

type State = FormState & {approver: string}

const rules: Rules = {
  text: {empty: ''},
  files: {empty: [], isPending: isUploading},
}
const field = (id: string, kind = 'text'): Field => ({id, kind, title: id, settings: undefined})
const [reason, amount, bills] = [field('reason'), field('amount'), field('bills', 'files')]

beforeEach(() => jest.useFakeTimers())
afterEach(() => jest.useRealTimers())

/** A form whose approver follows the amount, once the server says so. */
function open(answers: FormState['answers'] = {}) {
  const asked: {amount: unknown; answer: (approver?: string) => Promise<void>}[] = []
  const start: State = {fields: [reason, amount, bills], answers, tried: false, approver: 'a'}
  const form = createForm(rules, start)
  const {settled, close} = keepUpToDate(form, {
    key: state => JSON.stringify(state.answers.amount),
    held: JSON.stringify(undefined),
    pause: 300,
    ask: state =>
      new Promise((resolve, reject) =>
        asked.push({
          amount: state.answers.amount,
          async answer(approver) {
            if (approver) resolve(() => ({approver}))
            else reject(new Error('offline'))
            await jest.advanceTimersByTimeAsync(0)
          },
        }),
      ),
  })
  return {form, settled, close, asked}
}

test('a burst of changes asks once, one taken back not at all, and the answer to an older value is dropped', async () => {
  const {form, asked} = open()
  form.answer(amount, '2')
  form.answer(amount, '20')
  jest.advanceTimersByTime(300)
  form.answer(amount, '200')
  form.answer(reason, '出差')
  await asked[0]!.answer('b')
  expect(form.now().approver).toBe('a')
  jest.advanceTimersByTime(300)
  await asked[1]!.answer('c')
  form.answer(amount, '20')
  form.answer(amount, '200')
  jest.advanceTimersByTime(300)
  expect(asked.map(({amount}) => amount)).toEqual(['20', '200'])
  expect(form.now()).toMatchObject({approver: 'c', answers: {amount: '200', reason: '出差'}})
})

test('the newest request wins, also when an older one asked for the same', async () => {
  const {form, asked} = open()
  for (const value of ['2', '20', '2']) {
    form.answer(amount, value)
    jest.advanceTimersByTime(300)
  }
  await asked[0]!.answer('old')
  expect(form.now().approver).toBe('a')
  await asked[2]!.answer('new')
  expect(form.now().approver).toBe('new')
})

test('whoever sends while a value changes gets the answer to the new one, whatever became of the old', async () => {
  const {form, settled, asked} = open({amount: '5'})
  const sending = settled()
  await jest.advanceTimersByTimeAsync(0)
  form.answer(amount, '50')
  await asked[0]!.answer()
  await asked[1]!.answer('b')
  expect(await sending).toBe(true)
})

test('whoever sends waits for uploads and for the answer to the last letter', async () => {
  const {form, settled, asked} = open()
  form.answer(bills, [newAttachment('a')])
  form.answer(amount, '2')
  const heard = jest.fn()
  void settled().then(heard)
  jest.advanceTimersByTime(300)
  await asked[0]!.answer('b')
  expect(heard).not.toHaveBeenCalled()
  form.answer(amount, '20')
  form.change(bills, () => [newAttachment('a', {url: 'a'})])
  await jest.advanceTimersByTimeAsync(0)
  expect(heard).not.toHaveBeenCalled()
  await asked[1]!.answer('c')
  expect(heard).toHaveBeenCalledWith(true)
  expect(asked).toHaveLength(2)
})

test('without an answer nothing may be sent, and the next attempt asks again', async () => {
  const {settled, asked} = open({amount: '5'})
  const first = settled()
  await asked[0]!.answer()
  expect(await first).toBe(false)
  const second = settled()
  await jest.advanceTimersByTimeAsync(0)
  await asked[1]!.answer('b')
  expect(await second).toBe(true)
})

test('a form that is closed asks for nothing more, and may not be sent', async () => {
  const {form, settled, close, asked} = open()
  form.answer(amount, '2')
  form.answer(bills, [newAttachment('a')])
  const sending = settled()
  close()
  jest.advanceTimersByTime(300)
  expect(await sending).toBe(false)
  expect(asked).toHaveLength(0)
})
