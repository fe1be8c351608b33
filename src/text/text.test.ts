import {queryValue, withParameters} from './addresses'
import {isIdCard, isPhoneNum, numberFilter, unique} from './checks'
import {officeKind} from './fileKinds'
import {briefName, extensionOf, isNetworkAddress, shortName, suffixOf} from './names'
import {fitInto, sizeInUnit} from './sizes'

test.each([
  ['110101199003077758', {check: true, birthday: '19900307', cityCode: '110101', gender: '男'}],
  ['11010119900307775X', {check: false, error: '身份证号码输入错误'}],
  ['110101900307775', {check: false, error: '身份证号码格式有误'}],
])('identity number %s', (text, result) => expect(isIdCard(text)).toEqual(result))

test('phone numbers', () => {
  expect(['13800000000', '12800000000', '138000000001'].map(isPhoneNum)).toEqual([true, false, false])
})

test.each([
  [12, '12'],
  ['0.50', '0.50'],
  ['-3.2', '-3.2'],
  ['-0', '-0'],
  [1e30, 1e30],
  ['1e3', '1e3'],
  [null, null],
])('the number filter makes %p %p', (value, result) => expect(numberFilter(value)).toBe(result))

test('the last of equal elements stays', () => {
  const list = [
    {id: 1, n: 'a'},
    {id: 2, n: 'b'},
    {id: 1, n: 'c'},
  ]
  expect(unique(list).map(item => item.n)).toEqual(['b', 'c'])
})

test.each([
  ['a.DOCX', 'isFile', 'doc'],
  ['a.wma', 'isMedia', 'video'],
  ['a.', 'unknown', 'other'],
  ['a.b.png', 'image', 'other'],
])('%s is %s, in detail %s', (name, plain, detailed) => {
  expect([officeKind(name), officeKind(name, true)]).toEqual([plain, detailed])
})

test.each([
  ['https://a.example.com/?clientId=x%20y&businessDetail=', 'clientId', 'x%20y'],
  ['https://a.example.com/?clientId=x&businessDetail=', 'businessDetail', undefined],
  ['https://a.example.com/?a=1&a=2?a=3', 'a', '2'],
  ['https://a.example.com/', 'a', undefined],
])('in %s the value of %s is %p', (address, name, value) => expect(queryValue(address, name)).toBe(value))

test('a parameter stays one value, before the anchor', () => {
  expect(withParameters('https://a.example.com/p?x=1#top', {ticket: 'a&b #c'})).toBe(
    'https://a.example.com/p?x=1&ticket=a%26b%20%23c#top',
  )
})

test.each([
  ['smaller than the box', {width: 100, height: 50}, {width: 100, height: 50}],
  ['too wide', {width: 400, height: 100}, {width: 200, height: 50}],
  ['too high', {width: 100, height: 400}, {width: 50, height: 200}],
  ['as wide as the box', {width: 200, height: 100}, {width: 200, height: 100}],
])('a picture that is %s', (_, picture, shown) => expect(fitInto({width: 200, height: 200}, picture)).toEqual(shown))

test('a unit is used from one byte more than it holds', () => {
  expect(sizeInUnit(1024)).toEqual({size: 1024, unit: 'B'})
  expect(sizeInUnit(1536)).toEqual({size: 1.5, unit: 'K'})
  expect(sizeInUnit(1024 ** 2)).toEqual({size: 1024, unit: 'K'})
})

test.each([
  ['https://a.example.com/dir.x/photo.jpg?x-oss-process=image/resize,h_220', 'jpg'],
  ['https://a.example.com/photo', ''],
  ['https://a.example.com', ''],
  ['https://a.example.com/p.jpg/../../up', ''],
  ['https://a.example.com/p.j%2Fpg', ''],
])('the ending of the file at %s', (address, ending) => expect(extensionOf(address)).toBe(ending))

test('names', () => {
  expect(['欧阳修', '李白', '李😀白', undefined].map(shortName)).toEqual(['阳修', '李白', '😀白', ''])
  expect(['a.b.jpg', 'none', '/a.b/none', 'a.j#g'].map(suffixOf)).toEqual(['.jpg', '', '', ''])
  expect(['陈志远', '阿卜杜热合曼', '阿卜杜热合曼·买买提', 'Alexandra Lee', 'Alexandra Montgomery'].map(briefName)).toEqual([
    '陈志远',
    '阿卜杜热合曼',
    '阿卜杜热合曼…',
    'Alexandra Lee',
    'Alexandra Mont…',
  ])
  expect(['see http://x', 'file:///a', 'https://'].map(isNetworkAddress)).toEqual([true, false, false])
})
