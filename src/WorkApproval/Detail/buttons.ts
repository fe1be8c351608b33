import {recordOf, recordsOf, textOf, wordOf} from '../../text/json'
import {listTypes, type ListScreen, type OpenedFrom} from '../records'

export type ButtonName =
  | 'repeal'
  | 'refuse'
  | 'transfer'
  | 'sendBack'
  | 'agree'
  | 'add'
  | 'recall'
  | 'applyAgain'
  | 'markUnread'
  | 'pin'
  | 'urge'

/** By which numbers the engines name them. */
const names = new Map<number, ButtonName>([
  [1, 'repeal'],
  [2, 'refuse'],
  [3, 'transfer'],
  [4, 'sendBack'],
  [5, 'agree'],
  [7, 'add'],
  [11, 'recall'],
  [95, 'applyAgain'],
  [96, 'markUnread'],
  [98, 'pin'],
  [99, 'urge'],
])

/** What the user may do with an approval. */
export type Button = {
  name: ButtonName
  /** the task on which it acts */
  taskId: string
  properties: Record<string, unknown>
}

/** Whatever order they are sent in, handing on stands first and agreeing at the thumb. */
function placeOf(name: ButtonName, title: string, agreesLast: boolean): number {
  if (title.includes('转交')) return 0
  if (agreesLast && title.includes('同意')) return 3
  return name === 'agree' || name === 'pin' || name === 'recall' ? 2 : 1
}

export const buttonsIn = (list: unknown, {agreesLast}: {agreesLast: boolean}): Button[] =>
  recordsOf(list)
    .flatMap(({buttonType, buttonName, taskId, properties}) => {
      const name = names.get(Number(buttonType))
      if (!name) return []
      const button: Button = {name, taskId: wordOf(taskId), properties: recordOf(properties)}
      return [{button, place: placeOf(name, textOf(buttonName), agreesLast)}]
    })
    .sort((one, other) => one.place - other.place)
    .map(({button}) => button)

/** By the list from which the approval was opened. */
const bars: Record<OpenedFrom, ButtonName[]> = {
  0: ['transfer', 'refuse', 'agree', 'recall'],
  [listTypes.pending]: ['transfer', 'refuse', 'agree'],
  [listTypes.handled]: ['recall'],
  [listTypes.copied]: ['markUnread', 'pin'],
  [listTypes.submitted]: ['repeal', 'urge', 'applyAgain'],
}

/** The buttons at the foot of the page. */
export const barOf = (buttons: Button[], from: OpenedFrom, source?: ListScreen): Button[] =>
  buttons.filter(({name}) => bars[from].includes(name) && !(name === 'applyAgain' && source === 'WorkApproval'))

/** The seldom ones, which stand in the menu. Where they don't name their task, it is that of the first button. */
export const menuOf = (buttons: Button[], from: OpenedFrom): Button[] =>
  buttons
    .filter(({name}) => (from === 0 || from === listTypes.pending) && (name === 'add' || name === 'sendBack'))
    .map(button => ({...button, taskId: button.taskId || buttons[0]!.taskId}))
