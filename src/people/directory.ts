import {keepPreviousData, QueryClient, useQuery} from '@tanstack/react-query'
import type {Entry} from './choice'
import type {Person} from './person'

/** A step of the way down: a company, or a department in it. The way itself is a list of these. */
export type Level = {companyId: string; departmentId: string; name: string}
export type Company = Level & {logo: string}
export type Department = Level & Entry & {total: number}

/** What can be asked about people. A question rejects where it got no answer. */
export type Questions = {
  companies: () => Promise<Company[]>
  /** those whom the user often deals with */
  frequent: () => Promise<Person[]>
  /** the departments right below a level */
  departments: (level: Level) => Promise<Department[]>
  /** who belongs to the level itself */
  members: (level: Level) => Promise<Person[]>
  /** everybody on these levels and below them */
  everyone: (levels: readonly Level[]) => Promise<Person[]>
  search: (text: string) => Promise<Person[]>
  /** what is known of people who were chosen elsewhere */
  details: (people: readonly Person[]) => Promise<Person[]>
}

type Name = keyof Questions
type Asked<Question extends Name> = Parameters<Questions[Question]>
type Answer<Question extends Name> = Awaited<ReturnType<Questions[Question]>>

const freshFor = 60_000

/**
 * Keeps each answer under all that was asked, so that a late one never stands under another level or word. An older
 * answer shows until the new one is there. What a service can't tell is an empty list.
 */
export function createDirectory(questions: Partial<Questions>) {
  const answers = new QueryClient({
    defaultOptions: {
      queries: {
        networkMode: 'always',
        retry: false,
        refetchOnWindowFocus: false,
        staleTime: freshFor,
        gcTime: Infinity,
      },
    },
  })

  const query = <Question extends Name>(question: Question, asked: Asked<Question>) => ({
    queryKey: [question, ...asked],
    queryFn: async (): Promise<Answer<Question>> => {
      const ask = questions[question] as ((...asked: Asked<Question>) => Promise<Answer<Question>>) | undefined
      return ask ? ask(...asked) : ([] as Answer<Question>)
    },
  })

  const ask = <Question extends Name>(question: Question, ...asked: Asked<Question>): Promise<Answer<Question>> =>
    answers.fetchQuery(query(question, asked))

  return {
    answers,
    query,
    ask,
    /** A finger rests on a level: what it will show is asked for before it is lifted. */
    lookAhead(level: Level): void {
      void answers.prefetchQuery(query('departments', [level]))
      void answers.prefetchQuery(query('members', [level]))
    },
  }
}

export type Directory = ReturnType<typeof createDirectory>

/**
 * One directory for as long as the same user is logged in, so that a picker opened again shows its people at once. What
 * the last picker has left on its way is asked anew: the line may have lost it.
 */
export function keptDirectory(questions: Partial<Questions>, login: () => string): () => Directory {
  let kept = {by: '', directory: createDirectory(questions)}
  return () => {
    const by = login()
    if (by !== kept.by) kept = {by, directory: createDirectory(questions)}
    void kept.directory.answers.cancelQueries({type: 'inactive'})
    return kept.directory
  }
}

/**
 * An answer to draw: on its way, failed or there. Without `asks` it is there only if somebody else has asked. With
 * `keeps` the last one stays until the next is there.
 */
export const useDirectory = <Question extends Name>(
  directory: Directory,
  question: Question,
  asked: Asked<Question>,
  {asks = true, keeps = false} = {},
) => {
  const query = directory.query(question, asked)
  return useQuery({...query, enabled: asks, ...(keeps && {placeholderData: keepPreviousData<any>})}, directory.answers)
}
