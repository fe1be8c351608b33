import {newAttachment} from '../../files/uploads'
import {faultOf, type Field} from '../../form/state'
import {locationOf} from '../locations'
import {
  applyValuesOf,
  attachmentsOf,
  cleanNumber,
  endingAt,
  fieldsOf,
  applicationRules,
  optionsIn,
  restoredAnswers,
  startingAt,
} from './fields'

const formOf = (fields: Field[], answers: Record<string, unknown>) => ({fields, answers, tried: false})
const fieldOf = (widget: object): Field => fieldsOf(JSON.stringify([{fieldName: 'f', titleVal: '项', ...widget}]))[0]!

const link = {pcLinkUrl: 'pc', h5LinkUrl: 'h5', linkName: '制度'}

test.each<[type: string, answer: unknown, sent: unknown, inDraft?: unknown, widget?: object]>([
  ['text', '出差', '出差'],
  ['textarea', '出差', '出差'],
  ['number', '12.50', 12.5],
  ['number', '1234567890123456', '1234567890123456'],
  ['number', '010020', '010020'],
  ['number', '0.5', 0.5],
  ['money', '', ''],
  ['money', '1,200', '1,200'],
  ['radio', '年假', '年假'],
  ['select', '年假', '年假'],
  ['checkbox', 'A,C,B', 'A,C,B'],
  ['date', '2026-01-02', '2026-01-02'],
  ['datesection', '2026-01-02,2026-01-03', '2026-01-02,2026-01-03'],
  ['origin', locationOf('Hall 3'), '[{"address":"Hall 3","lng":"","lat":""}]'],
  ['destination', locationOf('Hall 3'), '[{"address":"Hall 3","lng":"","lat":""}]'],
  ['upload', [newAttachment('a', {filePath: 'a'})], ''],
  ['link', undefined, 'pc;h5,制度', '', link],
  ['link', undefined, ';h5,制度', '', {...link, pcLinkUrl: null, otherType: null}],
  ['explain', undefined, '须知', '', {chooseItem: '须知'}],
  ['readonly', 'as it came', 'as it came'],
  ['number', undefined, 3, 3, {fieldValue: 3}],
  ['readonly', undefined, 'as it came', 'as it came', {fieldValue: 'as it came'}],
])('%s with %j goes out as %j', (type, answer, sent, inDraft = sent, widget = {}) => {
  const field = fieldOf({type, ...widget})
  const form = formOf([field], answer === undefined ? {} : {f: answer})
  const record = {fieldName: 'f', fieldText: '项', fieldType: type}
  expect(applyValuesOf(form, 'approval')).toEqual([{...record, fieldValue: sent, otherType: 0}])
  expect(applyValuesOf(form, 'draft')).toEqual([{...record, fieldValue: inDraft}])
})

test.each([
  ['text', '事由', '', '事由不能为空'],
  ['number', '天数', '0', '天数不能为空'],
  ['money', '金额', '1,200', undefined],
  ['datesection', '时间', '2026-01-02,', '时间不能为空'],
  ['upload', '票据', [], '票据不能为空'],
  ['origin', '出发地', '', undefined],
  ['explain', '说明', '', undefined],
  ['text', '身份证', '11010', '身份证号码格式有误'],
  ['text', '本人身份证号', '110101199003070012', '身份证号码输入错误'],
  ['number', '手机号', '12345678901', '手机号格式不正确'],
  ['number', '手机号', '13345678901', undefined],
  ['textarea', '手机品牌', '无', undefined],
])('a required %s called %s with %j: %s', (type, titleVal, value, fault) => {
  const field = fieldOf({type, titleVal, required: true})
  expect(faultOf(applicationRules, formOf([field], {f: value}), field)).toBe(fault)
})

test('files of all upload fields travel together, each once, and any of them satisfies a required field', () => {
  const [one, other] = [
    fieldOf({type: 'upload', fieldName: 'one', required: true}),
    fieldOf({type: 'upload', fieldName: 'other'}),
  ]
  const file = (name: string) => newAttachment(name, {fileName: name, filePath: name, fileSize: 1, fileType: '.pdf'})
  const form = formOf([one, other], {other: [file('a'), file('b'), file('a')]})
  expect(attachmentsOf(form).map(({fileName, fileType}) => fileName + fileType)).toEqual(['afile', 'bfile'])
  expect(faultOf(applicationRules, form, one)).toBeUndefined()
})

test('an old approval fills the fields of the same name, and its files stand in the first upload field', () => {
  const template = ['number', 'link', 'upload', 'upload', 'radio', 'datesection', 'readonly'].map((type, at) => ({
    type,
    fieldName: `f${at}`,
    titleVal: '项',
  }))
  const values = [3, 'pc;h5,制度', '', '', 2, null, [1]].map((fieldValue, at) => ({fieldName: `f${at}`, fieldValue}))
  const files = [{filePath: 'a.pdf'}, {fileName: 'never stored'}]
  expect(restoredAnswers(fieldsOf(JSON.stringify(template)), values, files)).toEqual({
    f0: '3',
    f2: [expect.objectContaining({name: '', stored: expect.objectContaining(files[0])})],
    f4: '2',
    f6: [1],
  })
})

test.each([
  [{titleVal: {}, fieldText: '天数'}, '天数'],
  [{titleVal: 2026}, '2026'],
  [{titleVal: null, fieldText: []}, ''],
  [{type: 'upload', titleVal: ''}, '上传附件'],
])('a caption that comes as %j reads "%s"', (widget, title) => {
  expect(fieldOf(widget).title).toBe(title)
})

test.each([
  [startingAt('', '2026-01-02'), '2026-01-02,'],
  [startingAt(',2026-01-03', '2026-01-02'), '2026-01-02,2026-01-03'],
  [startingAt('2026-01-01,2026-01-03', '2026-01-04'), '2026-01-04,'],
  [endingAt('', '2026-01-03'), ',2026-01-03'],
  [endingAt('2026-01-03,', '2026-01-03'), '2026-01-03,2026-01-03'],
  [endingAt('2026-01-03,', '2026-01-02'), undefined],
  [endingAt('2026-01-03 10:00:00,', '2026-01-03 10:00:00'), undefined],
])('a range never ends before its start: %s', (range, expected) => expect(range).toBe(expected))

test.each([
  ['.', ''],
  ['1..2.3', '1.23'],
  ['-4a', '4'],
  ['5.', '5.'],
])('the number %s is shown as "%s"', (typed, shown) => expect(cleanNumber(typed)).toBe(shown))

test.each([
  ['', []],
  ['甲,乙', ['甲', '乙']],
  ['交通,住宿,甲', ['交通,住宿', '甲']],
  ['交通,甲,不再有', ['交通', '甲', '不再有']],
])('“%s” names the options %p', (text, chosen) => {
  expect(optionsIn(text, ['甲', '乙', '交通', '交通,住宿'])).toEqual(chosen)
})
