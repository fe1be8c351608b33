import {NotBuilt} from '../../hostpage/notBuilt'
import {useBack} from '../../hostpage/page'

export const GroupSerachMembersResult = () => <NotBuilt close={useBack()} />
