import {NotBuilt} from '../../hostpage/notBuilt'
import {useBack} from '../../hostpage/page'

export const GroupSerachDate = () => <NotBuilt close={useBack()} />
