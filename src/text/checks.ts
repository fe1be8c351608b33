export const isPhoneNum = (text: string): boolean => /^1[3-9]\d{9}$/.test(text)

type IdCard = {check: false; error: string} | {check: true; birthday: string; cityCode: string; gender: '男' | '女'}

const weights = [7, 9, 10, 5, 8, 4, 2, 1, 6, 3, 7, 9, 10, 5, 8, 4, 2]

/** A resident identity number of 18 characters (GB 11643-1999). */
export function isIdCard(value: string | number): IdCard {
  const text = String(value).toUpperCase()
  if (!/^[1-9]\d{5}[1-9]\d{3}(0[1-9]|1[0-2])(0[1-9]|[12]\d|3[01])\d{3}[\dX]$/.test(text)) {
    return {check: false, error: '身份证号码格式有误'}
  }
  const sum = weights.reduce((total, weight, place) => total + weight * Number(text[place]), 0)
  if ('10X98765432'[sum % 11] !== text[17]) return {check: false, error: '身份证号码输入错误'}
  return {
    check: true,
    birthday: text.slice(6, 14),
    cityCode: text.slice(0, 6),
    gender: Number(text.slice(14, 17)) % 2 === 0 ? '女' : '男',
  }
}

/** A decimal number as its text; everything else comes back as it is. No screen uses it today. */
export function numberFilter<Value>(value: Value): Value | string {
  if (value === null || value === undefined) return value
  const text = String(value)
  return /^\d+(\.\d+)?$/.test(text) || (/^-\d+(\.\d+)?$/.test(text) && /[1-9]/.test(text)) ? text : value
}

export type TrimMode = 'all' | 'preBehind' | 'previous' | 'behind'

/** Takes out blanks: all of them, or those at one end or both. No screen uses it today. */
export function trimText(text: string, mode: TrimMode): string {
  switch (mode) {
    case 'all':
      return text.replace(/\s+/g, '')
    case 'preBehind':
      return text.trim()
    case 'previous':
      return text.trimStart()
    case 'behind':
      return text.trimEnd()
    default:
      return text
  }
}

/** Of the elements with the same value under `key` the last one stays. */
export function unique<Item extends object>(list: Item[], key: keyof Item | string = 'id'): Item[] {
  const keyOf = (item: Item) => (item as Record<PropertyKey, unknown>)[key]
  return list.filter((item, place) => !list.slice(place + 1).some(later => keyOf(later) === keyOf(item)))
}
