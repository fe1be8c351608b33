import {NotBuilt} from '../../hostpage/notBuilt'
import {useBack} from '../../hostpage/page'

export const GroupSerachFile = () => <NotBuilt close={useBack()} />
