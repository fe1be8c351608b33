import {ApprovalSubmittedList} from './ApprovalSubmittedList'
import {OwnList} from './OwnList'

const source = 'MySubmitted'

/** The approvals that the user started. */
export function MySubmitted() {
  return (
    <OwnList
      title="我提交的"
      source={source}
      kind="submitted"
      rows={list => <ApprovalSubmittedList list={list} source={source} />}
    />
  )
}
