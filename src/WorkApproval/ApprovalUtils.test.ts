import {overlays} from '../ui/overlays/overlays'
import {ApprovalUtils} from './ApprovalUtils'

const mockOpen = jest.fn(async (_document: object) => {})
jest.mock('../device/documents', () => ({openDocument: (document: object) => mockOpen(document)}))

test('office files open in the phone’s viewer, whatever follows their name; others don’t', async () => {
  const toast = jest.spyOn(overlays, 'toast').mockImplementation()
  await ApprovalUtils.previewFile({fileName: '合同', filePath: 'https://a.example.com/1.PDF?sign=x.y'})
  expect(mockOpen).toHaveBeenCalledWith(expect.objectContaining({type: 'application/pdf', fileName: '合同'}))

  await ApprovalUtils.previewFile({fileName: '合同', filePath: 'https://a.example.com/1.zip'})
  expect(mockOpen).toHaveBeenCalledTimes(1)
  mockOpen.mockRejectedValue(new Error('没有可用的应用'))
  await ApprovalUtils.previewFile({fileName: '合同', filePath: 'https://a.example.com/1.doc'})
  expect(toast.mock.calls).toEqual([['暂不支持打开此类文件'], ['没有可用的应用']])
})

test('a state is told by its number, also where a server writes it as text', () => {
  const told = (code: number | string) => [ApprovalUtils.getProcessText(code), ApprovalUtils.getApprovalText(code)]
  expect(told('5')).toEqual(['已同意', '同意理由'])
  expect(told(99)).toEqual(['', '-'])
  expect(ApprovalUtils.getStateText('4')).toBe('审批中')
})
