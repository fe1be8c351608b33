import {NotBuilt} from '../../hostpage/notBuilt'
import {useBack} from '../../hostpage/page'

export const GroupSearch = () => <NotBuilt close={useBack()} />
