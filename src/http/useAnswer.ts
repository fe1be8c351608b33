import {notifyManager, QueryClient, useQuery} from '@tanstack/react-query'
import {createContext, use} from 'react'
import {Failure, type Answer} from './envelope'

/** Which login the screens go by, unlike any other page's; an empty text until it is known. */
export const LoginTurn = createContext('alone')

/** Why nobody could be logged in, and what tries it once more. */
export const LoginLost = createContext<{why: Failure; again: () => void} | undefined>(undefined)

// The library would have an answer wait for a timer, which on a phone is a frame later.
notifyManager.setScheduler(queueMicrotask)

// With the library's defaults a request without a network waits without a word, and a failed one is tried for seconds.
const answers = new QueryClient({
  defaultOptions: {queries: {networkMode: 'always', retry: false, refetchOnWindowFocus: false, gcTime: 0}},
})

type Options<Data> = {
  enabled?: boolean
  /** what the device knows of it: it shows until the server has answered */
  known?: () => Data | undefined
}

/**
 * What a server says, for a screen to show. `key` names all that the answer depends on: with another key the old
 * answer is dropped, also one that is still on its way. Asked once somebody is logged in, and anew for each login; where
 * the login fails, so does the answer. `<Blank {...blank} />` says how it stands as long as there is nothing to show.
 */
export function useAnswer<Data>(
  key: readonly unknown[],
  ask: () => Promise<(Partial<Answer> & {data?: Data}) | undefined>,
  {enabled = true, known}: Options<Data> = {},
) {
  const lost = use(LoginLost)
  const login = use(LoginTurn)
  const turn = lost ? 'nobody' : login
  async function queryFn({signal}: {signal: AbortSignal}) {
    if (lost) throw lost.why
    const answer = await ask()
    // The library gives up what no screen waits for any more, but only where this is looked at. Otherwise a screen that is
    // opened again would go on waiting for an answer that the line has lost.
    if (signal.aborted) return null
    if (answer?.done === false) throw new Failure(answer)
    return answer?.data ?? null
  }
  const query = useQuery(
    {queryKey: [...key, turn], queryFn, enabled: enabled && turn !== '', initialData: login === '' ? undefined : known},
    answers,
  )
  const {data, isPending, isFetching, error, refetch} = query
  // Nothing came of an answer that can't be read.
  const failed = error ?? data === null
  return {...query, blank: {waits: isPending || isFetching, failed, again: () => void refetch()}}
}

/** What is on screen under this key has changed on the server. An answer that is on its way doesn't know of it yet. */
export function askAgain(key: readonly unknown[]): void {
  void answers.cancelQueries({queryKey: key})
  void answers.invalidateQueries({queryKey: key})
}
