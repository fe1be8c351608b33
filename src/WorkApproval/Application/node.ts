import {pageEvents} from '../../hostpage/hooks'
import type {Mode, NodeChange} from './flow'
import type {ApprovalAssignee, FlowNode} from './records'

/** Which form a node belongs to, and where it stands: in place of one that is there, or before one; or at the end. */
export type NodePlace = {form: string; changes?: FlowNode; before?: string}

export type NodeParams = {
  place: NodePlace
  name?: string
  mode?: Mode
  approvals: ApprovalAssignee[]
  /** at most so many approvers, where the model says it */
  most?: number
  /** out of the members of this organisation */
  orgId?: string
  /** several who decide one after another need a node each */
  isOlder: boolean
}

/** What the node's screen tells the form below it. */
export const {useTell, useTold} = pageEvents<{nodeGiven: {place: NodePlace; change: NodeChange}}>()
