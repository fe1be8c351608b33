import {readRecords, type ImSessionRecord} from '../../chat/records'
import {api, getJsonByToken, whole} from '../../http/api'
import {recordOf, wordOf} from '../../text/json'
import {recruiterChat} from './recruiterChat'

export const HrmServerApi = api(recruiterChat.http, {
  getHrmSessionList: getJsonByToken<{channelNo: 'hrm'; serverId: string; status: number}, ImSessionRecord[]>(
    '/varnel-customer-im-v2/api/server/hrm/dialogs',
    whole,
    readRecords,
  ),
  getComConfigure: getJsonByToken<{configFieldEnum: string; groupId: 0}, string>(
    '/varnel-customer-service-v2/configuration/configField',
    whole,
    data => wordOf(recordOf(data).fieldValue),
  ),
})
