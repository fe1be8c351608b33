import {NotBuilt} from '../../hostpage/notBuilt'
import {useBack} from '../../hostpage/page'

export const AddGroupMembers = () => <NotBuilt close={useBack()} />
