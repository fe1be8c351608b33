import {NotBuilt} from '../../hostpage/notBuilt'
import {useBack} from '../../hostpage/page'

export const GroupNoticeDetail = () => <NotBuilt close={useBack()} />
