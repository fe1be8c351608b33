/** One kind of field: what it is without an answer, and what keeps an answer from being sent. */
export type FieldRule<Value = any, Settings = any> = {
  empty: Value
  /** of a required field; without it, an empty text or list is missing */
  isMissing?: (value: Value, field: Field<string, Settings>, form: FormState) => boolean
  fault?: (value: Value, field: Field<string, Settings>) => string | undefined
  /** part of the answer is still on its way to the server */
  isPending?: (value: Value) => boolean
}

export type Rules = Record<string, FieldRule>

/** A field as the server describes it. */
export type Field<Kind extends string = string, Settings = any> = {
  id: string
  kind: Kind
  title: string
  required?: boolean
  /** what it holds as long as the user hasn't touched it */
  initial?: unknown
  settings: Settings
}

/** `answers` holds only what the user gave, also for fields now hidden. The server never writes there. */
export type FormState<One extends Field = Field> = {
  fields: readonly One[]
  answers: Readonly<Record<string, unknown>>
  /** the user has tried to send it, so faults are shown */
  tried: boolean
  /** a field's id -> how many of the files that were picked last for it didn't arrive */
  lost?: Readonly<Record<string, number>>
}

/** What keeps a form from being kept or sent, an empty text where the user knows it already; nothing once that is done. */
export type Fault = string | undefined

export const valueOf = (rules: Rules, {answers}: FormState, {id, kind, initial}: Field): any =>
  id in answers ? answers[id] : (initial ?? rules[kind]!.empty)

export const isEmpty = (value: unknown): boolean =>
  value === undefined || value === null || value === '' || (Array.isArray(value) && value.length === 0)

export function faultOf(rules: Rules, form: FormState, field: Field): string | undefined {
  const {isMissing = isEmpty, fault} = rules[field.kind]!
  const value = valueOf(rules, form, field)
  if (field.required && isMissing(value, field, form)) return `${field.title}不能为空`
  return isEmpty(value) ? undefined : fault?.(value, field)
}

/** The word in passing may not have been read, and who tries again would send too few files. */
export const lossIn = ({lost}: FormState, {id}: Field): string | undefined =>
  lost?.[id] ? `${lost[id]}个文件上传失败，请重新添加` : undefined

export const firstFault = (rules: Rules, form: FormState): Field | undefined =>
  form.fields.find(field => faultOf(rules, form, field))

export const firstLoss = (form: FormState): Field | undefined => form.fields.find(field => lossIn(form, field))

export const isPending = (rules: Rules, form: FormState): boolean =>
  form.fields.some(field => rules[field.kind]!.isPending?.(valueOf(rules, form, field)))
