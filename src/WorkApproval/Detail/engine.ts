import type {Answer, Failure} from '../../http/envelope'
import type {Person} from '../../people/person'
import type {ApprovalListRecord, AttachmentRecord} from '../records'
import type {Button} from './buttons'
import type {Content, Post} from './content'
import type {Timeline, Who} from './timeline'

/*
 * An approval runs on one of two engines of the servers, and its screens don't ask which. This is what both offer:
 * reading an approval piece by piece, and eight actions. `page.ts` holds the approval on show and drops what comes late
 * for another one, `act.ts` sends an action once, and `wayBack.ts` is the table of where each one leads.
 */

/** What a user can do with the task at hand, or with what they have started or done. */
export type Action = 'agree' | 'refuse' | 'transfer' | 'repeal' | 'recall' | 'addBefore' | 'addAfter' | 'sendBack'

/** On what somebody acts. */
export type Task = {
  processId: string
  taskId: string
  /** the virtual organisation in which the approval runs; empty for a company's */
  orgId: string
}

/** What the user gave along. Each action takes of it what belongs to it. */
export type Given = {
  reason: string
  files: AttachmentRecord[]
  /** who is informed, takes over or is added */
  people: readonly Person[]
  signature?: AttachmentRecord
  /** of added approvers, whether all have to agree */
  mode?: 'all' | 'any'
  /** the step to which it is sent back */
  target?: string
}

/** Agreed; or it needs a signature, which is taken on a screen of its own; or it went no further. */
export type Outcome = 'agreed' | 'signature' | 'stopped'

export type Target = {id: string; name: string; people: string[]}

/** What one of the engines knows of an approval. Each field comes when its call has answered. */
export type Told = {
  content?: Content
  timeline?: Timeline
  post?: Post
  /** a page of the business system with more about it */
  morePage?: string
  informed: Who[]
  buttons: Button[]
  /** why nobody can say which buttons there are */
  unsure?: Failure
  /** agreeing needs a signature */
  signs: boolean
  favourite: boolean
  /** the user's copy stands on top of their list */
  pinned: boolean
}

/** One of the two services on which approvals run. */
export type Engine = {
  name: 'newer' | 'older'
  /** asks for the application itself, the first thing that `read` waits for */
  ask: (processId: string) => Promise<Answer>
  /** Hands over what it learns, piece by piece. Ends when no more will come; rejects where the application didn't. */
  read: (processId: string, tell: (news: Partial<Told>) => void) => Promise<void>
  /** What acting takes where nothing but ids is known. Rejects where that can't be told. */
  prepare: (action: Action, processId: string, taskId: string) => Promise<{orgId: string; signs: boolean}>
  /** `done` where the engine has taken it. */
  act: (action: Action, task: Task, given: Given) => Promise<Answer>
  /** Agrees from a list, where nothing is given along. */
  agreeTo: (row: ApprovalListRecord) => Promise<Outcome>
  /** The steps to which it can be sent back; `known` came with the button for it. Rejects without an answer, as below. */
  targets: (processId: string, known: unknown) => Promise<Target[]>
  participants: (processId: string) => Promise<Person[]>
}
