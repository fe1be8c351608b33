import {NotBuilt} from '../../hostpage/notBuilt'
import {useBack} from '../../hostpage/page'

export const GroupSerachImg = () => <NotBuilt close={useBack()} />
