import {createLock} from '../../tasks/lock'
import {overlays} from '../../ui/overlays/overlays'
import type {Action, Engine, Given, Task} from './engine'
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
  /** whether the user is still where they acted */
  isHere: () => boolean
  walker: Walker
}

/**
 * Does something with an approval, and goes back once it is done. After a failure everything stays as it was. Whether
 * it was taken: a form that is still open then, because the user went elsewhere, has nothing more to send.
 */
export async function act({action, engine, task, given, isHere, walker, ...where}: Deed): Promise<boolean> {
  const taken = await acting.run(task.processId, async () => {
    if (!(await engine.act(action, task, given))) return false
    overlays.toast(engine.name === 'older' && action.startsWith('add') ? '已加签' : successes[action])
    await new Promise(resolve => setTimeout(resolve, pause))
    walk(wayBack({...where, action, engine: engine.name, hasLeft: !isHere()}), walker)
    return true
  })
  return taken === true
}
