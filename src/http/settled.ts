import type {Answer} from './envelope'

/** How a change has ended. Where its answer is lost the server may have made it all the same, which `isMade` looks up. */
export async function settled(asked: Promise<Answer>, isMade: () => Promise<boolean>): Promise<Answer> {
  const answer = await asked
  return answer.lost && (await isMade()) ? {...answer, done: true} : answer
}

/** Whether something has been taken away, by what is answered to a question for it. */
export async function isGone(asked: Promise<Answer>): Promise<boolean> {
  const {done, lost} = await asked
  return !done && !lost
}
