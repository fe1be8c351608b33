import {templates} from '../applications/templates.ts'
import {day, dayText} from '../times.ts'
import type {Process} from './processes.ts'

/** One value of a form, as the engines write it. */
type Value = {fieldText: string; fieldType: string; fieldValue: string}

/** The value under the name of the template's own field, so that the same can be applied for again. */
function named(value: Value, at: number, {kind}: Process): Value & {fieldName: string} {
  const field = templates[kind]!.widgets.find(({titleVal}) => value.fieldText.endsWith(titleVal))
  if (!field || field.type === 'date') return {fieldName: `f${at}`, ...value}
  const isNumber = field.type === 'number' || field.type === 'money'
  const fieldValue = isNumber ? String(Number.parseFloat(value.fieldValue)) : value.fieldValue
  return {...value, fieldName: field.fieldName, fieldType: field.type, fieldValue}
}

const text = (fieldText: string, fieldValue: string): Value => ({fieldText, fieldType: 'text', fieldValue})

type More = {values: Value[]; files?: string[]}

/** Name of a kind -> what its form holds beside the texts that lists show too. */
const more: Record<string, (process: Process, origin: string) => More> = {
  请假申请: ({startTime}) => ({
    values: [
      {
        fieldText: '起止日期',
        fieldType: 'datesection',
        fieldValue: `${dayText(startTime + day)},${dayText(startTime + 3 * day)}`,
      },
    ],
  }),
  报销申请: ({id}) => ({
    values: [
      {
        fieldText: '关联审批',
        fieldType: 'explain',
        fieldValue: `<a href="https://example.com/approval?processInstanceId=p${Number(id.slice(1)) + 1}">出差申请</a>`,
      },
    ],
    files: ['scenes/4.jpg', 'scenes/5.jpg', 'files/报价单.csv'],
  }),
  合同审批: (_process, origin) => ({
    values: [
      {fieldText: '合同范本', fieldType: 'link', fieldValue: `范本;${origin}/storage/files/会议纪要.txt,年度服务合同范本`},
    ],
    files: ['files/季度总结.pdf', 'files/会议纪要.txt'],
  }),
  出差申请: () => ({
    values: [
      {
        fieldText: '出发地',
        fieldType: 'origin',
        fieldValue: JSON.stringify([{address: '杭州市西湖区文三路', lng: 120.1, lat: 30.2}]),
      },
    ],
  }),
}

/** What an application says: its values and its files. */
export function formOf(process: Process, kind: string, origin: string) {
  if (process.form) return {applyValuesList: process.form.values, applyFilesList: process.form.files}
  const {values = [], files = []} = more[kind]?.(process, origin) ?? {}
  return {
    applyValuesList: [...process.contents.map(([name, value]) => text(name, value)), ...values].map((value, at) =>
      named(value, at, process),
    ),
    applyFilesList: files.map(path => ({
      fileName: path.slice(path.lastIndexOf('/') + 1),
      filePath: `${origin}/storage/${path}`,
      fileSize: 24_000,
      fileType: path.slice(path.lastIndexOf('.')),
    })),
  }
}
