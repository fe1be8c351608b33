import {NotBuilt} from '../../hostpage/notBuilt'
import {useBack} from '../../hostpage/page'

export const SearchToAddMember = () => <NotBuilt close={useBack()} />
