import {on} from '../device/host'
import {frontPage, onTouch} from '../ui/overlays/pages'

/*
 * The host answers by events that don't say which question they belong to, and every page hears them. So each event has
 * one open question at a time, and what comes when its time is up counts for nobody.
 */

type Question = {
  ask: () => void
  patience: number
  stays: boolean
  fits: (answer: unknown) => boolean
  answered: (answer?: unknown) => void
}

/** After a question without an answer, the next answer may be a late one: another one that comes within this time counts. */
const lull = 2000

function createLine(event: string) {
  /** the first one has been asked, the others wait */
  let questions: readonly Question[] = []
  /** how many were given up, whose answers may still come */
  let unanswered = 0
  /** the first one's time is up, and it stays until somebody else asks */
  let isOverdue = false
  let timer: ReturnType<typeof setTimeout> | undefined

  function expire(): void {
    isOverdue = Boolean(questions[0]?.stays) && questions.length === 1
    if (isOverdue) return
    unanswered += 1
    end()
  }

  function begin(): void {
    const [question] = questions
    if (!question) return
    timer = setTimeout(expire, question.patience)
    question.ask()
  }

  function end(answer?: unknown): void {
    clearTimeout(timer)
    isOverdue = false
    const [question, ...others] = questions
    questions = others
    question?.answered(answer)
    begin()
  }

  on<unknown>(event, answer => {
    const isLate = unanswered > 0
    if (questions[0] && !questions[0].fits(answer)) return
    unanswered = Math.max(0, unanswered - 1)
    if (questions.length === 0) return
    if (!isLate) return end(answer)
    clearTimeout(timer)
    timer = setTimeout(() => end(answer), lull)
  })

  return (question: Question): void => {
    questions = [...questions, question]
    if (questions.length === 1) begin()
    else if (isOverdue) expire()
  }
}

const lines = new Map<string, ReturnType<typeof createLine>>()

type Terms<Answer> = {
  /** how long the host may take, in ms */
  patience?: number
  /** the host may ask the user first: where nobody else asks, a later answer counts too */
  stays?: boolean
  /** whether an answer can belong to this question */
  fits?: (answer: Answer) => boolean
}

/** Asks the host for something that it does by itself. Nothing comes back where it doesn't answer in time. */
export function askHost<Answer>(
  event: string,
  ask: () => void,
  {patience = 10_000, stays = false, fits = () => true}: Terms<Answer> = {},
): Promise<Answer | undefined> {
  const line = lines.get(event) ?? createLine(event)
  lines.set(event, line)
  return new Promise(resolve =>
    line({
      ask,
      patience,
      stays,
      fits: answer => fits(answer as Answer),
      answered: answer => resolve(answer as Answer | undefined),
    }),
  )
}

/** Until then the host's page may not have opened yet, in ms. */
const opens = 1000
/** What was picked may need so long until it comes, in ms: a film is made smaller first. */
const prepares = 60_000

const ends = new Map<string, () => void>()

/**
 * Has the host let the user pick or sign something, however long that takes. He may leave it, of which the host says
 * nothing: the question ends when he asks again, or uses the page again. A page that is covered or gone gets no answer.
 */
export function askUser<Answer>(event: string, ask: () => void): Promise<Answer | undefined> {
  ends.get(event)?.()
  const page = frontPage()?.id
  const asked = Date.now()
  return new Promise(resolve => {
    let timer: ReturnType<typeof setTimeout> | undefined
    const end = (answer?: Answer) => {
      clearTimeout(timer)
      offs.forEach(off => off())
      ends.delete(event)
      resolve(answer)
    }
    const offs = [
      on<Answer>(event, answer => end(frontPage()?.id === page ? answer : undefined)),
      onTouch(touched => {
        if (touched === page && Date.now() - asked > opens) timer ??= setTimeout(end, prepares)
      }),
    ]
    ends.set(event, end)
    ask()
  })
}
