import {NotBuilt} from '../../hostpage/notBuilt'
import {useBack} from '../../hostpage/page'

export const GroupNoticeEditor = () => <NotBuilt close={useBack()} />
