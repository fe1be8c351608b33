import type {ListKind} from '../records'

export type Option = {name: string; code: number}

const options = (names: string[], codes = names.map((_, code) => code)): Option[] =>
  names.map((name, at) => ({name, code: codes[at]!}))

/** What the drawers offer. */
export const ApprovalFilterConstants = {
  rankList: options(['最新', '最早']),
  rankTypeList: options(['按发起时间', '按完成时间', '按审批时间', '按开始审批时间']),
  approvalStatus: options(
    ['全部', '已撤销', '已拒绝', '已转交', '已驳回', '已同意', '已加签', '已撤回'],
    [0, 1, 2, 3, 4, 5, 6, 11],
  ),
  progressStatus: options(['全部', '已撤销', '已拒绝', '已完成', '审批中']),
}

type ListOptions = {
  /** the times by which this list can be sorted, and the one by which it is at first */
  sortTypes: number[]
  sortType: number
  /** whether it can be filtered by the state of the task, and of the process */
  byTask: boolean
  byProcess: boolean
}

export const listOptions: Record<ListKind, ListOptions> = {
  pending: {sortTypes: [0, 3], sortType: 0, byTask: false, byProcess: false},
  handled: {sortTypes: [0, 1, 2], sortType: 2, byTask: true, byProcess: true},
  copied: {sortTypes: [0, 1], sortType: 0, byTask: false, byProcess: true},
  submitted: {sortTypes: [0, 1], sortType: 0, byTask: false, byProcess: true},
}

/** 1 to 4 newest first, 5 to 8 oldest first. */
export const orderTypeOf = (sortOrd: number, sortType: number): number => 1 + sortType + 4 * sortOrd
