/** Lets tasks run one after the other, each on what the one before it has left. */
export function createQueue() {
  let last: Promise<unknown> = Promise.resolve()
  return <Result>(task: () => Promise<Result>): Promise<Result> => {
    const mine = last.then(task)
    last = mine.catch(() => undefined)
    return mine
  }
}
