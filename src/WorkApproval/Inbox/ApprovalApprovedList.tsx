import {StyleSheet} from 'react-native'
import {colours} from '../../ui/colours'
import {officeDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import type {ListScreen} from '../records'
import {ApprovalCard} from './ApprovalCard'
import type {ApprovalList} from './approvalList'
import {ApprovalRows} from './ApprovalRows'
import {useOpenApproval} from './openApproval'
import {progressOf, tagsOf} from './tags'

/** Approvals that the user has handled, and what became of them. */
export function ApprovalApprovedList({list, source}: {list: ApprovalList; source: ListScreen}) {
  const open = useOpenApproval('handled', source)
  return (
    <ApprovalRows
      list={list}
      draw={row => {
        const progress = progressOf(row)
        return (
          <ApprovalCard
            record={row}
            person={{id: row.sysUserId, name: row.applyPeople}}
            tags={tagsOf('handled', row)}
            onPress={() => open(row)}>
            {progress && (
              <Text style={styles.waits}>
                {progress.waitsFor}
                <Text style={styles.state}>{progress.state}</Text>
              </Text>
            )}
          </ApprovalCard>
        )
      }}
    />
  )
}

const size = officeDesign.scaleSize(26)

const styles = StyleSheet.create({
  waits: {fontSize: size, color: colours.content},
  state: {fontWeight: 'bold', color: colours.main},
})
