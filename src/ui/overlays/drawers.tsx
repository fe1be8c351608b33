import {use, useEffect, useLayoutEffect, useRef, type ReactNode} from 'react'
import {StyleSheet, View, type TextStyle} from 'react-native'
import {colours} from '../colours'
import {Pressable} from '../Press'
import {Text} from '../Text'
import {LooksContext, redraw, useOverlays, type Opening, type Overlay} from './overlays'

/*
 * Drawers answer like functions: `await write()`, `if (await confirm('确定撤回吗'))`. A drawer belongs to the screen that
 * calls the hook, not to a list's row, whose cell is used again. After the `await` the screen's values are still those
 * of the tap, so a drawer answers with all that is needed.
 */

/** How a drawer comes and goes. */
type Options = Omit<Opening, 'draw' | 'onClosing'>

/**
 * A drawer of the component that calls this. `await open()` gives what the drawer answers, or nothing where it was
 * closed. It is drawn anew with its owner, and goes with it. It answers once: a second tap does nothing.
 */
export function useDrawer<Answer = void, Args extends unknown[] = []>(
  draw: (answer: (answer?: Answer) => void, ...args: Args) => ReactNode,
  options: Options = {},
): (...args: Args) => Promise<Answer | undefined> {
  const overlays = useOverlays()
  const shown = useRef<{overlay: Overlay; args: Args; answer: (answer?: Answer) => void}>(undefined)

  // Whoever opens it after an `await` may be an older drawing of the owner.
  const latest = useRef(draw)
  useLayoutEffect(() => {
    latest.current = draw
    const {overlay, args, answer} = shown.current ?? {}
    if (overlay && args && answer) redraw(overlay.key, () => draw(answer, ...args))
  }, [draw])
  useEffect(() => () => shown.current?.answer(), [])

  return (...args) =>
    new Promise(resolve => {
      shown.current?.answer()
      const answer = (given?: Answer) => {
        if (shown.current?.answer !== answer) return
        shown.current = undefined
        overlay.close()
        resolve(given)
      }
      const drawNow = latest.current
      const overlay = overlays.open({...options, draw: () => drawNow(answer, ...args), onClosing: () => answer()})
      shown.current = {overlay, args, answer}
    })
}

/** `if (await confirm('确定撤回吗')) …` */
export function useConfirm(): (question: ReactNode, yes?: string, title?: string) => Promise<boolean> {
  const ask = useDrawer<boolean, [question: ReactNode, yes: string, title?: string]>(
    (answer, question, yes, title) => (
      <View style={styles.box}>
        {title && <Text style={styles.title}>{title}</Text>}
        {typeof question === 'string' ? <Text style={styles.question}>{question}</Text> : question}
        <View style={styles.buttons}>
          <AnswerButton text="取消" style={styles.no} onPress={() => answer(false)} />
          <AnswerButton text={yes} style={styles.yes} onPress={() => answer(true)} />
        </View>
      </View>
    ),
    {side: 'centre', asks: true},
  )
  return async (question, yes = '确定', title) => (await ask(question, yes, title)) ?? false
}

const AnswerButton = ({text, style, onPress}: {text: string; style: TextStyle; onPress: () => void}) => (
  <Pressable style={styles.button} onPress={onPress}>
    <Text style={[style, use(LooksContext).answer]}>{text}</Text>
  </Pressable>
)

const styles = StyleSheet.create({
  box: {width: 290, borderRadius: 12, overflow: 'hidden', backgroundColor: colours.white},
  title: {paddingTop: 24, marginBottom: -12, textAlign: 'center', fontSize: 17, fontWeight: 'bold', color: colours.title},
  question: {padding: 24, textAlign: 'center', fontSize: 16, color: colours.title},
  buttons: {flexDirection: 'row', borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: colours.line},
  button: {flex: 1, minHeight: 48, paddingVertical: 10, alignItems: 'center', justifyContent: 'center'},
  no: {fontSize: 16, color: colours.content},
  yes: {fontSize: 16, color: colours.main},
})
