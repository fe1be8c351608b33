import {newAttachment} from '../../files/uploads'
import {createForm} from '../../form/form'
import type {Variables, Way} from './engines'
import {applicationRules, fieldsOf} from './fields'
import {followWay, type ApplicationState} from './way'

const fields = fieldsOf(
  JSON.stringify([
    {type: 'text', fieldName: 'reason'},
    {type: 'text', fieldName: 'amount'},
    {type: 'upload', fieldName: 'bills'},
  ]),
)
const [reason, amount, bills] = [fields[0]!, fields[1]!, fields[2]!]
const wayBy = (approver: string, variables: Variables): Way => ({
  variables,
  conditions: [{fieldName: 'amount', caption: '', key: 'amount'}],
  flow: [{nodeId: approver, type: 'approver', name: ''}],
  copied: [],
  tells: false,
  showsPeople: true,
  mayEdit: false,
})

beforeEach(() => jest.useFakeTimers())
afterEach(() => jest.useRealTimers())

/** A form whose approver follows the amount, once the server says so. */
function open(answers: ApplicationState['answers'] = {}) {
  const asked: {amount: unknown; answer: (approver?: string) => Promise<void>}[] = []
  const load = (variables: Variables) =>
    new Promise<Way>((resolve, reject) =>
      asked.push({
        amount: variables.amount,
        async answer(approver) {
          if (approver) resolve(wayBy(approver, variables))
          else reject(new Error('offline'))
          await jest.advanceTimersByTimeAsync(0)
        },
      }),
    )
  const untouched = {title: '', memberships: [], edits: [], added: [], takenOut: [], tried: false, goesOut: false}
  const start: ApplicationState = {...untouched, fields, answers, way: wayBy('a', {})}
  const form = createForm(applicationRules, start)
  return {form, ...followWay(form, load, () => true), asked, approver: () => form.now().way.flow[0]!.nodeId}
}

test('a burst of changes asks once, one taken back not at all, and the answer to an older value is dropped', async () => {
  const {form, asked, approver} = open()
  form.answer(amount, '2')
  form.answer(amount, '20')
  jest.advanceTimersByTime(300)
  form.answer(amount, '200')
  form.answer(reason, '出差')
  await asked[0]!.answer('b')
  expect(approver()).toBe('a')
  jest.advanceTimersByTime(300)
  await asked[1]!.answer('c')
  form.answer(amount, '20')
  form.answer(amount, '200')
  jest.advanceTimersByTime(300)
  expect(asked.map(one => one.amount)).toEqual(['20', '200'])
  expect([approver(), form.now().answers]).toEqual(['c', {amount: '200', reason: '出差'}])
})

test('the newest request wins, also when an older one asked for the same', async () => {
  const {form, asked, approver} = open()
  for (const value of ['2', '20', '2']) {
    form.answer(amount, value)
    jest.advanceTimersByTime(300)
  }
  await asked[0]!.answer('old')
  expect(approver()).toBe('a')
  await asked[2]!.answer('new')
  expect(approver()).toBe('new')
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
  form.change(bills, () => [newAttachment('a', {fileName: 'a'})])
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
