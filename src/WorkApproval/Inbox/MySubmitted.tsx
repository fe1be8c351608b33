import {ApprovalSubmittedList} from './ApprovalSubmittedList'
import {OwnList} from './OwnList'

const source = 'MySubmitted'

/** The approvals that the user started. */
export function MySubmitted() {
  return (
    <OwnList title="我提交的" source={source} kind={4} rows={list => <ApprovalSubmittedList list={list} source={source} />} />
  )
}
