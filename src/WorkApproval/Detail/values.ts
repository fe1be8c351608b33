import {isWebPage, queryValue} from '../../text/addresses'
import {linksIn} from '../../text/html'
import {recordsOf, textOf, wordOf} from '../../text/json'
import {addressOf} from '../locations'

/** One value of an application's form, ready to be read. Where there are links, they stand in the text's place. */
export type ValueRow = {caption: string; text: string; links: ValueLink[]}

/** Opens a web page or another approval; with neither it is only read. */
export type ValueLink = {text: string; page?: string; approval?: string}

type Shown = {text: string} | {links: ValueLink[]}

/** "desktop address;phone address,name" */
function linkIn(value: string): ValueLink {
  const [addresses = '', ...name] = value.split(',')
  const text = name.join(',')
  const page = addresses.slice(addresses.indexOf(';') + 1)
  return isWebPage(page) ? {text, page} : {text}
}

/** An explanation names other approvals by links, or it is plain text. */
function explanation(value: string): Shown {
  const links = linksIn(value).map(({address, text}): ValueLink => ({text, approval: queryValue(address, 'processInstanceId')}))
  return links[0]?.approval ? {links} : {text: value.replaceAll('<br>', '\n')}
}

const place = (value: string): Shown => ({text: addressOf(value)})

/** Type of a field -> how its value is read. All others are shown as they are. */
const kinds: Record<string, (value: string) => Shown> = {
  datesection: value => ({text: value.length > 1 ? value.split(',').slice(0, 2).join(' - ') : ''}),
  link: value => ({links: [linkIn(value)]}),
  explain: explanation,
  origin: place,
  destination: place,
}

const unseen = ['readonly', 'upload']

export const valueRows = (values: unknown): ValueRow[] =>
  recordsOf(values)
    .filter(({fieldType}) => !unseen.includes(textOf(fieldType)))
    .map(({fieldType, fieldText, fieldValue}) => {
      const value = wordOf(fieldValue)
      const kind = Object.hasOwn(kinds, textOf(fieldType)) ? kinds[textOf(fieldType)] : undefined
      return {caption: textOf(fieldText), text: '', links: [], ...(kind ? kind(value) : {text: value})}
    })

/** Applicants may name their approval themselves. */
export const ownTitle = (values: unknown): string =>
  wordOf(recordsOf(values).find(({fieldText, fieldValue}) => fieldText === '标题说明' && wordOf(fieldValue))?.fieldValue)
