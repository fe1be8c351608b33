import {ApprovalCopyToMyList} from './ApprovalCopyToMyList'
import {OwnList} from './OwnList'

const source = 'CopyToMy'

/** The approvals that were copied to the user. */
export function CopyToMy() {
  return (
    <OwnList title="抄送我的" source={source} kind="copied" rows={list => <ApprovalCopyToMyList list={list} source={source} />} />
  )
}
