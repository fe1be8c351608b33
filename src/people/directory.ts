import {QueryClient, useQuery} from '@tanstack/react-query'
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
  friends: () => Promise<Person[]>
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

/**
 * Keeps each answer under all that was asked, so that a late one never stands under another level or word. Nothing is
 * asked twice, unless it failed. Make one for each opening of a picker. What a service can't tell is an empty list.
 */
export function createDirectory(questions: Partial<Questions>) {
  const answers = new QueryClient({
    defaultOptions: {
      queries: {
        networkMode: 'always',
        retry: false,
        refetchOnWindowFocus: false,
        staleTime: Infinity,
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

  return {
    answers,
    query,
    ask: <Question extends Name>(question: Question, ...asked: Asked<Question>): Promise<Answer<Question>> =>
      answers.fetchQuery(query(question, asked)),
  }
}

export type Directory = ReturnType<typeof createDirectory>

/** An answer to draw: on its way, failed or there. Without `asks` it is there only if somebody else has asked. */
export const useDirectory = <Question extends Name>(
  directory: Directory,
  question: Question,
  asked: Asked<Question>,
  {asks = true} = {},
) => useQuery({...directory.query(question, asked), enabled: asks}, directory.answers)
