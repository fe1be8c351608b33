import {NotBuilt} from '../../hostpage/notBuilt'
import {useBack} from '../../hostpage/page'

export const GroupSearchMembers = () => <NotBuilt close={useBack()} />
