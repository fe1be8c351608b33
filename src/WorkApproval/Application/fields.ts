import {filesIn} from '../../files/records'
import {isUploading, newAttachment, storedIn, type Attachment} from '../../files/uploads'
import {isEmpty, valueOf, type Field, type FieldRule, type FormState} from '../../form/state'
import {isIdCard, isPhoneNum} from '../../text/checks'
import {parseJson, recordsOf, textOf, wordOf} from '../../text/json'
import type {AttachmentRecord} from '../records'
import {readWidget, type ApplyValue, type Widget} from './records'

type Attached = Attachment<AttachmentRecord>

type ApplicationRule<Value> = FieldRule<Value, Widget> & {
  /** reads what the template, a draft or an old approval holds; without it, as a text */
  restored?: (value: unknown) => Value | undefined
  /** what goes out; without it, the value itself */
  sent?: (value: Value) => unknown
  /** what the template says there, which goes out with an approval and not with a draft */
  fixed?: (widget: Widget) => string
}

const kind = <Value>(rule: ApplicationRule<Value>): ApplicationRule<Value> => rule

/** What is wrong with a number that its caption promises; shown while typing, and in the way of sending. */
function wrongNumber(text: string, {kind: type, title}: Field): string | undefined {
  const isShort = type === 'text' || type === 'number'
  if (title === '身份证' || (type === 'text' && title.includes('身份证'))) {
    const card = isIdCard(text)
    return card.check ? undefined : card.error
  }
  const isPhone = title === '手机号' || (isShort && title.includes('手机'))
  return isPhone && !isPhoneNum(text) ? `${title}格式不正确` : undefined
}

/** What stays of a typed number: digits and the first point that follows one. */
export function cleanNumber(typed: string): string {
  const [whole = '', ...decimals] = typed
    .replace(/[^\d.]/g, '')
    .replace(/^\./, '')
    .split('.')
  return decimals.length > 0 ? `${whole}.${decimals.join('')}` : whole
}

/** As a number, an account of 16 digits would lose its last ones, a postcode its first 0, and an old "1,200" all of them. */
const isNumber = (text: string): boolean => /^-?(0|[1-9]\d*)(\.\d*)?$/.test(text) && text.replace(/\D/g, '').length <= 15

const text = kind<string>({empty: '', fault: wrongNumber})
const choice = kind<string>({empty: ''})

const number = kind<string>({
  empty: '',
  isMissing: value => Number(value) === 0,
  fault: wrongNumber,
  sent: value => (isNumber(value) ? Number(value) : value),
})

/** Its value is the text that travels, so that coordinates from elsewhere stay until somebody types. */
const place = kind<string>({empty: '', isMissing: () => false})

/** The options that a text joins by commas. One may hold a comma itself. */
export function optionsIn(text: string, options: readonly string[]): string[] {
  if (text === '') return []
  const [longest] = options.filter(option => option && `${text},`.startsWith(`${option},`)).sort((a, b) => b.length - a.length)
  const first = longest ?? text.split(',')[0]!
  return [...(first ? [first] : []), ...optionsIn(text.slice(first.length + 1), options)]
}

const halvesOf = (range: string): [start: string, end: string] => {
  const [start = '', end = ''] = range.split(',')
  return [start, end]
}

/** A day may be both start and end, a moment may not. Dates with and without a clock compare as texts. */
const fits = (start: string, end: string): boolean =>
  !start || !end || end > start || (end === start && end.length === 'YYYY-MM-DD'.length)

export function startingAt(range: string, start: string): string {
  const [, end] = halvesOf(range)
  return `${start},${fits(start, end) ? end : ''}`
}

/** Nothing when it would end before its start. */
export function endingAt(range: string, end: string): string | undefined {
  const [start] = halvesOf(range)
  return fits(start, end) ? `${start},${end}` : undefined
}

const filesOf = ({fields, answers}: FormState): Attached[] =>
  fields.filter(field => field.kind === 'upload').flatMap(({id}) => (answers[id] as Attached[] | undefined) ?? [])

const fromTemplate = (fixed: (widget: Widget) => string) =>
  kind<''>({empty: '', isMissing: () => false, restored: () => undefined, fixed})

export const applicationRules = {
  text,
  textarea: text,
  number,
  money: number,
  radio: choice,
  select: choice,
  checkbox: choice,
  date: choice,
  datesection: kind<string>({empty: '', isMissing: range => halvesOf(range).includes('')}),
  origin: place,
  destination: place,
  upload: kind<Attached[]>({
    empty: [],
    isMissing: (_files, _field, form) => filesOf(form).length === 0,
    isPending: isUploading,
    restored: () => undefined,
    sent: () => '',
  }),
  link: fromTemplate(widget => `${textOf(widget.pcLinkUrl)};${textOf(widget.h5LinkUrl)},${textOf(widget.linkName)}`),
  explain: fromTemplate(({chooseItem}) => textOf(chooseItem)),
  /** what only other programs fill in: not shown, and handed on as it came */
  unknown: kind<unknown>({empty: '', isMissing: () => false, restored: value => value}),
} satisfies Record<string, ApplicationRule<any>>

export type Kind = keyof typeof applicationRules
export type ApplicationField = Field<Kind, Widget>

const isKind = (type: string): type is Kind => Object.hasOwn(applicationRules, type)
const ruleOf = (name: string): ApplicationRule<any> => applicationRules[name as Kind]
const restoredAs = (name: string, value: unknown): unknown => (ruleOf(name).restored ?? wordOf)(value)

/** The fields of a template, which comes as a JSON text. */
export const fieldsOf = (template: unknown): ApplicationField[] =>
  recordsOf(parseJson(template))
    .map(readWidget)
    .map((widget, at) => {
      const type = widget.type || widget.fieldType || ''
      const known = isKind(type) ? type : 'unknown'
      return {
        id: widget.fieldName || `#${at}`,
        kind: known,
        title: wordOf(widget.titleVal) || wordOf(widget.fieldText) || (known === 'upload' ? '上传附件' : ''),
        required: widget.required,
        initial: restoredAs(known, widget.fieldValue),
        settings: widget,
      }
    })

/** What a draft or an old approval says, as answers to today's fields. Its files stand in the first upload field. */
export function restoredAnswers(fields: Field[], values: unknown, files: unknown): Record<string, unknown> {
  const given = new Map(recordsOf(values).map(({fieldName, fieldValue}) => [fieldName, fieldValue]))
  const answers: Record<string, unknown> = {}
  for (const field of fields) {
    const value = restoredAs(field.kind, given.get(field.id))
    if (!isEmpty(value)) answers[field.id] = value
  }
  const upload = fields.find(field => field.kind === 'upload')
  const attached = filesIn(files).map(file => newAttachment(file.fileName, file))
  if (upload && attached.length > 0) answers[upload.id] = attached
  return answers
}

/** All files of the form, each once. */
export function attachmentsOf(form: FormState): AttachmentRecord[] {
  const files = storedIn(filesOf(form)).map(({fileName, filePath, fileSize}) => ({
    fileName,
    filePath,
    fileSize,
    fileType: 'file',
  }))
  return [...new Map(files.map(file => [file.filePath, file])).values()]
}

export const applyValuesOf = (form: FormState, as: 'draft' | 'approval'): ApplyValue[] =>
  form.fields.map(field => {
    const widget: Widget = field.settings
    const {fixed, sent = (value: unknown) => value} = ruleOf(field.kind)
    const value = fixed ? (as === 'draft' ? '' : fixed(widget)) : sent(valueOf(applicationRules, form, field))
    const {fieldName, titleVal: fieldText} = widget
    const record = {fieldName, fieldText, fieldType: widget.type || widget.fieldType || '', fieldValue: value}
    return as === 'draft' ? record : {...record, otherType: widget.otherType ?? 0}
  })
