import {NotBuilt} from '../../hostpage/notBuilt'
import {useBack} from '../../hostpage/page'

export const GroupSerachUrl = () => <NotBuilt close={useBack()} />
