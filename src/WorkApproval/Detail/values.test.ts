import {ownTitle, valueRows} from './values'

const shown = (fieldType: string, fieldValue: unknown) => {
  const [row] = valueRows([{fieldText: '项目', fieldType, fieldValue}])
  return row && (row.links.length > 0 ? row.links : row.text)
}

test.each<[type: string, value: unknown, shown: unknown]>([
  ['text', '出差', '出差'],
  ['money', 1200.5, '1200.5'],
  ['checkbox', '甲,乙', '甲,乙'],
  ['text', null, ''],
  ['datesection', '2026-01-05,2026-01-07', '2026-01-05 - 2026-01-07'],
  ['datesection', ',', ''],
  ['origin', '[{"address":"三号会议室","lng":"","lat":""}]', '三号会议室'],
  ['destination', '[]', ''],
  ['origin', '成都', '成都'],
  ['upload', '', undefined],
  ['readonly', '1', undefined],
  ['link', 'https://a.example.com/pc;https://a.example.com/h5,制度', [{text: '制度', page: 'https://a.example.com/h5'}]],
  ['link', 'https://a.example.com/pc,制度,附件', [{text: '制度,附件', page: 'https://a.example.com/pc'}]],
  ['link', 'tel:110,制度', [{text: '制度'}]],
  ['explain', '第一行<br>第二行', '第一行\n第二行'],
  [
    'explain',
    `<a href="#/detail?a=1&amp;processInstanceId=p7">上次<b>申请</b>&nbsp;1</a>，<a class='x' href='#/help'>说明</a>`,
    [
      {text: '上次申请 1', approval: 'p7'},
      {text: '说明', approval: undefined},
    ],
  ],
  ['explain', '见<a href="https://a.example.com">官网</a>', '见<a href="https://a.example.com">官网</a>'],
  ['constructor', '甲', '甲'],
])('%s %p', (type, value, expected) => expect(shown(type, value)).toEqual(expected))

test('broken links without end don’t keep a phone busy', () => {
  const broken = '<a href="'.repeat(5000)
  expect(shown('explain', broken)).toBe(broken)
})

test('an approval bears the name that its applicant gave it, unless that is empty', () => {
  const named = (fieldValue: string) =>
    ownTitle([
      {fieldText: '事由', fieldValue: '甲'},
      {fieldText: '标题说明', fieldValue},
    ])
  expect([named('春季团建'), named('')]).toEqual(['春季团建', ''])
})
