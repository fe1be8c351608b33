import {createStore, useStore, type StoreApi} from 'zustand'
import type {FileSource} from '../files/source'
import type {Picked} from '../files/uploads'
import {faultOf, firstLoss, isPending, lossIn, valueOf, type Fault, type Field, type FormState, type Rules} from './state'

/*
 * A big form lives without being drawn. It keeps only what the user has answered; the server's fields stand beside
 * that. A sub-app has a table of rules with a row for each kind of field: what is missing or wrong, what is still on
 * its way, how it goes out. A second table names each kind's editor, made of what `editors.tsx` offers.
 */

/** One form from its opening on, whatever drawers and screens open and close meanwhile. */
export function createForm<State extends FormState>(rules: Rules, start: State) {
  const store = createStore<State>(() => start)
  const now = store.getState
  let closed = false
  /** the losses that have kept it from going out */
  let told: FormState['lost']

  const answer = (field: Field, value: unknown): void =>
    store.setState(({answers}) => ({answers: {...answers, [field.id]: value}}) as Partial<State>)

  /** An upload ends here, also when the drawer that began it has long been closed. */
  const change = (field: Field, next: (value: any) => unknown): void => answer(field, next(valueOf(rules, now(), field)))

  const setLost = ({id}: Field, count: number): void =>
    store.setState(({lost}) => ({lost: {...lost, [id]: count}}) as Partial<State>)

  return {
    rules,
    store,
    now,
    answer,
    change,

    /** Stores what was picked for a field, which says how many files didn't arrive. */
    attach(field: Field, picked: readonly Picked[], {add}: Pick<FileSource<any>, 'add'>): void {
      if (picked.length > 0) setLost(field, 0)
      void add(
        picked,
        next => change(field, next),
        () => setLost(field, (now().lost?.[field.id] ?? 0) + 1),
      )
    },

    clear(): void {
      now().fields.forEach(field => answer(field, rules[field.kind]!.empty))
      store.setState({lost: undefined} as Partial<State>)
    },

    /** Waits for what is still on its way to the server. False where the form was closed before. */
    uploaded: (): Promise<boolean> =>
      new Promise(resolve => {
        const check = () => {
          if (!closed && isPending(rules, now())) return
          stop()
          resolve(!closed)
        }
        const stop = store.subscribe(check)
        check()
      }),

    /** Files that didn't arrive keep the form from going out once. Then its user knows that they are missing. */
    newLoss(): Fault {
      const {lost} = now()
      const field = lost === told ? undefined : firstLoss(now())
      told = lost
      return field && lossIn(now(), field)
    },

    close(): void {
      closed = true
      // Whoever waits for an upload hears of it.
      store.setState({})
    },
  }
}

export type Form<State extends FormState> = ReturnType<typeof createForm<State>>

/** What drawing needs of a form, whatever else it holds. */
type Shown = {rules: Rules; store: Pick<StoreApi<FormState>, 'getState' | 'getInitialState' | 'subscribe'>}

type Holds<One extends Field> = {store: Pick<StoreApi<FormState<One>>, 'getState' | 'getInitialState' | 'subscribe'>}

/** Typing into one field draws that one alone. */
export const useFields = <One extends Field>(form: Holds<One>): readonly One[] => useStore(form.store, state => state.fields)
export const useValue = (form: Shown, field: Field): any => useStore(form.store, state => valueOf(form.rules, state, field))
export const useFault = (form: Shown, field: Field): string | undefined =>
  useStore(form.store, state => lossIn(state, field) ?? (state.tried ? faultOf(form.rules, state, field) : undefined))
