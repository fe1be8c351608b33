import {faultOf} from '../../form/state'
import {contentOf, fieldsIn, reportRules, type Kind} from './fields'

const record = (type: string, more: object = {}) => ({
  type,
  fieldName: 'f',
  titleVal: '进度',
  required: true,
  note: 1,
  ...more,
})
const ends = [
  {titleVal: '开始', placeholderVal: '请选择', fieldVal: '请选择'},
  {titleVal: '结束', placeholderVal: '请选择'},
]
const option = ['会议 周一', '出差', '会议'].map(value => ({value}))
const file = {fileName: 'a.pdf', filePath: 'u', fileSize: 1, fileType: '.pdf', url: 'u', name: 'a.pdf'}
const stored = {key: 'k', name: 'a.pdf', stored: file}

test.each<[type: Kind, more: object, value: unknown, fault: string | undefined, kept: object]>([
  ['text', {}, ' \n', '进度不能为空', {fieldVal: ' \n'}],
  ['number', {}, '约3', undefined, {fieldVal: '约3'}],
  ['checkbox', {option}, ['出差', '会议 周一'], undefined, {fieldVal: '会议 周一 出差'}],
  ['checkbox', {option}, [], '进度不能为空', {fieldVal: ''}],
  ['checkbox', {option: [{value: null}, {value: 5}]}, ['5'], undefined, {fieldVal: '5'}],
  ['datesection', {dateList: ends}, ['请选择', '2024-03-02'], '进度不能为空', {}],
  ['datesection', {dateList: ends}, ['2024-03-03', '2024-03-02'], '开始时间不能大于结束时间', {}],
  ['datesection', {dateList: ends, required: false}, ['2024-03-03', '2024-03-02'], undefined, {}],
  ['upload', {}, [], '进度不能为空', {fieldVal: []}],
  ['upload', {}, [stored, {key: 'l', name: 'b.pdf'}], undefined, {fieldVal: [file]}],
  ['origin', {}, '', undefined, {fieldVal: ''}],
])('%s %j holding %j', (type, more, value, fault, kept) => {
  const [field] = fieldsIn([record(type, more)])
  expect(faultOf(reportRules, {fields: [field!], answers: {f: value}, tried: true}, field!)).toBe(fault)
  expect(contentOf([field!], {f: value})).toMatchObject([{note: 1, ...kept}])
})

test('ticks come back as they were kept, and what nobody touched stays as it came', () => {
  const ticked = ['会议 周一', '出差']
  const kept = contentOf(fieldsIn([record('checkbox', {option})]), {f: ticked})
  const content = [...kept, record('map', {fieldVal: {x: 1}})]
  const fields = fieldsIn(content)
  expect(fields[0]!.initial).toEqual(ticked)
  expect(contentOf(fields, {})).toEqual(content)
})
