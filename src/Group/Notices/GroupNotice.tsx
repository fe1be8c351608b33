import {NotBuilt} from '../../hostpage/notBuilt'
import {useBack} from '../../hostpage/page'

export const GroupNotice = () => <NotBuilt close={useBack()} />
