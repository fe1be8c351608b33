import {createFileSource} from '../files/source'
import {ReportApi} from './api'
import {ReportSessionStore} from './session'

/** Files of reports. Some readers look for `filePath` and `fileName`, others for `url` and `name`. */
export const reportFiles = createFileSource({
  module: 'VrnReportModule',
  asks() {
    const other = ReportSessionStore.channel === '1' ? 'Other' : ''
    return {
      pictures: {method: `callSelectImages${other}`, args: [9], event: 'EventImagesReport'},
      files: {method: `callSelectFils${other}`, event: 'EventFilesSelectReport'},
    }
  },
  permission: ReportApi.getUploadCommonToken,
  record: file => ({...file, url: file.filePath, name: file.fileName}),
})
