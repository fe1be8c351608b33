import {openDocument} from '../device/documents'
import {documentTypes} from '../text/fileKinds'
import {extensionOf} from '../text/names'
import {colours} from '../ui/colours'
import {overlays} from '../ui/overlays/overlays'

type Code = number | string

const processStates: Record<string, string> = {1: '已撤销', 2: '已拒绝', 3: '已完成', 4: '审批中'}

const blue = colours.main
const grey = colours.quiet
const red = colours.alert

/** State of one approver's task -> its text, its colour, and what stands before the approver's words. */
const taskStates: Record<string, [text: string, colour: string, caption: string]> = {
  0: ['待审批', blue, '待审批'],
  1: ['已撤销', grey, '撤销理由'],
  2: ['已拒绝', red, '拒绝理由'],
  3: ['已转交', grey, '转交理由'],
  4: ['已驳回', red, '驳回理由'],
  5: ['已同意', grey, '同意理由'],
  6: ['已加签', grey, '添加审批人'],
  7: ['已加签', colours.black, '添加审批人'],
  8: ['待审批', blue, '待审批'],
  9: ['', grey, ''],
  10: ['', grey, ''],
  11: ['已撤回', colours.chatTitle, '已撤回'],
}

const taskState = (code: Code) => taskStates[Number(code)] ?? ['', grey, '-']

export const ApprovalUtils = {
  getStateText: (code: Code): string => processStates[Number(code)] ?? '-',
  getProcessText: (code: Code): string => taskState(code)[0],
  getProcessTextColor: (code: Code): string => taskState(code)[1],
  getApprovalText: (code: Code): string => taskState(code)[2],

  /** The line that leads on from an approver. */
  getApprovalLineColor: (kind: string): string => ({pass: colours.passed, reject: colours.refused})[kind] ?? colours.marked,

  async previewFile({fileName, filePath}: {fileName: string; filePath: string}): Promise<void> {
    const ending = extensionOf(filePath).toLowerCase()
    const type = Object.entries(documentTypes).find(([known]) => known === ending)?.[1]
    if (!type) return overlays.toast('暂不支持打开此类文件')
    await openDocument({url: filePath, fileName, type}).catch((error: Error) => overlays.toast(error.message))
  },
}
