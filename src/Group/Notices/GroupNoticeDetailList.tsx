import {NotBuilt} from '../../hostpage/notBuilt'
import {useBack} from '../../hostpage/page'

export const GroupNoticeDetailList = () => <NotBuilt close={useBack()} />
