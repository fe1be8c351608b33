import {api, postJsonByToken, whole} from '../../http/api'
import {recordOf, textOf} from '../../text/json'
import {candidateChat} from './candidateChat'

type Consultation = {fid: string; type: 20007; flowId: string; channelNo: string; ftype: 0; fname: string; favatar: string}

export const HrmApi = api(candidateChat.http, {
  getSnoNumbers: postJsonByToken<Consultation, {sno: string; welcome: string}>(
    '/varnel-customer-im-v2/api/client-customer/consult',
    whole,
    data => ({sno: textOf(recordOf(data).sno), welcome: textOf(recordOf(data).welcome)}),
  ),
})
