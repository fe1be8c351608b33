import {queryValue, withParameters} from './addresses'
import {isIdCard, isPhoneNum, numberFilter, unique} from './checks'
import {officeKind} from './fileKinds'
import {formatTime, monthsBefore} from './times'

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

test('times of the office screens', () => {
  expect(formatTime('2024-03-05 07:08:09')).toBe('2024-03-05 07:08:09')
  expect(formatTime(new Date(2024, 2, 5), 'mm-dd')).toBe(' 03:05')
  expect([formatTime(''), formatTime(1, 'dd')]).toEqual(['', ''])
})

test.each([
  ['2023-08-31', 6, '2023-03-03'],
  ['2024-08-31', 6, '2024-03-02'],
  ['2024-02-29', 12, '2023-03-01'],
])('%s less %i months is %s', (day, months, earlier) => {
  expect(formatTime(monthsBefore(months, new Date(`${day}T12:00:00`)), 'yyyy-mm-dd')).toBe(earlier)
})
