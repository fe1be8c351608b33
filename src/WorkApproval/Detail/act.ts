import {sendOnce} from '../../http/sendOnce'
import {createLock} from '../../tasks/lock'
import {overlays} from '../../ui/overlays/overlays'
import {decided} from './decided'
import type {Action, Engine, Given, Task, Told} from './engine'
import {approversIn} from './timeline'
import {walk, wayBack, type Walker, type Where} from './wayBack'

/** The approvals with which something is being done. None takes a second action meanwhile, from whichever screen. */
export const acting = createLock()

const successes: Record<Action, string> = {
  agree: '已同意',
  refuse: '已拒绝',
  transfer: '已转交',
  repeal: '已撤销',
  recall: '已撤回',
  addBefore: '前加签',
  addAfter: '后加签',
  sendBack: '驳回成功',
}

/** For how long the success stands there before the way back. */
const pause = 1500

type Deed = Pick<Where, 'from' | 'hasNext' | 'source'> & {
  action: Action
  engine: Engine
  task: Task
  given: Given
  /** who stood in the flow before, if that is known */
  approvers?: readonly string[]
  /** whether the user is still where they acted */
  isHere: () => boolean
  walker: Walker
}

/**
 * Whoever is added twice is asked twice: where no answer came, the flow tells whether they are there. All other actions
 * end the task, and the server refuses them when they come again.
 */
async function send({action, engine, task, given, approvers}: Omit<Deed, 'isHere' | 'walker'>): Promise<boolean> {
  const sending = () => engine.act(action, task, given)
  if (action !== 'addBefore' && action !== 'addAfter') return (await decided(action, task, sending())).done
  const names = given.people.map(({name}) => name)
  const added = (all: readonly string[]) => all.filter(name => names.includes(name)).map((_, at) => ({id: at + 1}))
  async function look() {
    let rows: {id: number}[] | undefined
    const take = ({timeline}: Partial<Told>) => void (rows = timeline ? added(approversIn(timeline)) : rows)
    await engine.read(task.processId, take).catch(() => undefined)
    return {done: rows !== undefined, code: 0, message: '', data: {rows: rows ?? []}}
  }
  // Where the page couldn't load the flow, somebody who stood in it before would pass for added.
  const before = approvers ? added(approvers) : (await look()).data.rows
  const {done} = await sendOnce(`${task.taskId} ${action} ${names.join()}`, {
    newest: before.length,
    send: sending,
    look,
    isIt: () => true,
  })
  return done
}

/**
 * Does something with an approval, and goes back once it is done. After a failure everything stays as it was. Whether
 * it was taken: a form that is still open then, because the user went elsewhere, has nothing more to send.
 */
export async function act({isHere, walker, ...deed}: Deed): Promise<boolean> {
  const {action, engine, task} = deed
  const taken = await acting.run(task.processId, async () => {
    if (!(await send(deed))) return false
    overlays.toast(engine.name === 'older' && action.startsWith('add') ? '已加签' : successes[action])
    await new Promise(resolve => setTimeout(resolve, pause))
    walk(wayBack({...deed, engine: engine.name, hasLeft: !isHere()}), walker)
    return true
  })
  return taken === true
}
