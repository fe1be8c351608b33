import {createFileSource} from '../files/source'
import {ApprovalApi} from './api'

/** Files of approvals and of what is done with them. */
export const approvalFiles = createFileSource({
  module: 'VrnApprovalModule',
  asks: () => ({
    pictures: {method: 'callSelectImages', args: [9], event: 'EventImagesApproval'},
    files: {method: 'callSelectFils', event: 'EventFilesSelectApproval'},
  }),
  permission: ApprovalApi.getUploadCommonToken,
  record: file => file,
})
