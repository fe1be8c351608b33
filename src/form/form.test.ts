import {attach, isUploading, newAttachment} from '../files/uploads'
import {createForm} from './form'
import {faultOf, firstFault, lossIn, type Field, type Rules} from './state'

const rules: Rules = {
  text: {empty: '', fault: (text: string) => (text.length > 2 ? '太长' : undefined)},
  files: {empty: [], isPending: isUploading},
}
const field = (id: string, kind = 'text'): Field => ({id, kind, title: id, required: true, settings: undefined})
const [reason, place, bills] = [field('reason'), {...field('place'), initial: '上海'}, field('bills', 'files')]

const open = (answers: Record<string, unknown> = {}) => createForm(rules, {fields: [reason, place, bills], answers, tried: false})

test.each([
  [{}, 'reason', 'reason不能为空'],
  [{reason: '去出差'}, 'reason', '太长'],
  [{reason: '出差'}, 'bills', 'bills不能为空'],
  [{reason: '出差', place: ''}, 'place', 'place不能为空'],
])('with %j the first wrong field is %s: %s', (answers, id, fault) => {
  const form = open(answers).now()
  const first = firstFault(rules, form)!
  expect([first.id, faultOf(rules, form, first)]).toEqual([id, fault])
})

test.each([true, false])('whoever waits for uploads hears of their end, or of the form’s: %s', async arrives => {
  const form = open()
  form.answer(bills, [newAttachment('a')])
  const heard = jest.fn()
  const uploaded = form.uploaded().then(heard)
  form.answer(reason, '出差')
  await Promise.resolve()
  expect(heard).not.toHaveBeenCalled()
  if (arrives) form.change(bills, () => [newAttachment('a', {url: 'a'})])
  else form.close()
  await uploaded
  expect(heard).toHaveBeenCalledWith(arrives)
})

test('a file that doesn’t arrive is taken out, and its field says so until others are picked', async () => {
  const form = open()
  const store = async ({name}: {name: string}) => {
    if (name === 'a') throw new Error('offline')
    return {url: name}
  }
  const source: Parameters<typeof form.attach>[2] = {add: (picked, change, lost) => attach(picked, change, store, lost)}
  for (const [names, loss] of [
    [['a', 'b'], '1个文件上传失败，请重新添加'],
    [['c'], undefined],
  ] as const) {
    form.attach(
      bills,
      names.map(name => ({path: `/${name}`, name})),
      source,
    )
    expect(await form.uploaded()).toBe(true)
    expect(lossIn(form.now(), bills)).toBe(loss)
  }
  expect(form.now().answers.bills).toMatchObject([{name: 'b', stored: {url: 'b'}}, {name: 'c'}])
})
