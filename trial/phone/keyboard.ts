import {$, element, icon} from './dom.ts'

/* A browser has no keyboard on the screen, so the phone shows one while a text field of the app has the focus. */

const height = 260

type Settings = {
  /** the text field that has the focus, on the page that can be used */
  field: () => HTMLElement | undefined
  changed: (place: {height: number; top: number}) => void
}

export function createKeyboard({field, changed}: Settings) {
  const keyboard = $('#keyboard')
  const hide = () => field()?.blur()
  // Only so does a field's own code hear of it as if somebody had typed.
  const edit = (command: string, text?: string) => () => field()?.ownerDocument.execCommand(command, false, text)
  const key = (label: string | Node, onclick: () => void, className = '') => element('button', {className, onclick}, label)
  const letters = (row: string) => row.split('').map(letter => key(letter, edit('insertText', letter)))

  const close = key(icon('caret-down'), hide)
  close.ariaLabel = '收起键盘'
  const erase = key(icon('backspace'), edit('delete'), 'grey')
  erase.ariaLabel = '删除文字'
  keyboard.append(
    element('header', {}, element('span', {textContent: '拼音'}), close),
    element('div', {}, ...letters('qwertyuiop')),
    element('div', {}, ...letters('asdfghjkl')),
    element('div', {}, ...letters('zxcvbnm'), erase),
    element(
      'div',
      {},
      key('，', edit('insertText', '，'), 'grey'),
      key('空格', edit('insertText', ' '), 'wide'),
      key('。', edit('insertText', '。'), 'grey'),
      key('换行', edit('insertText', '\n'), 'grey'),
    ),
  )
  // A tap on a key must not take the focus from the field.
  keyboard.addEventListener('mousedown', event => event.preventDefault())

  return {
    hide,
    /** It goes a moment after its field has lost the focus, and takes no key any more. */
    shown: () => !keyboard.hidden && field() !== undefined,

    /** Follows the focus inside a package's frame. */
    watch(frame: HTMLIFrameElement) {
      const page = frame.contentDocument!
      let pressed = false
      const follow = () =>
        // Between two fields the focus is nowhere for a moment.
        setTimeout(() => {
          const shown = field() !== undefined
          if (pressed || shown === !keyboard.hidden) return
          keyboard.hidden = !shown
          const {innerHeight} = frame.contentWindow!
          changed(shown ? {height, top: innerHeight - height} : {height: 0, top: innerHeight})
        }, 20)
      // A browser takes the focus from a field as soon as something else is pressed. What is under the finger stays there.
      const press = ({type}: Event) => {
        pressed = type === 'pointerdown'
        follow()
      }
      for (const event of ['pointerdown', 'pointerup', 'pointercancel']) page.addEventListener(event, press, true)
      page.addEventListener('focusin', follow)
      page.addEventListener('focusout', follow)
    },
  }
}
