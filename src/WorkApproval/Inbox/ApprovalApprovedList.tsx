import {StyleSheet} from 'react-native'
import {colours} from '../../ui/colours'
import {officeDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {ApprovalCard} from './ApprovalCard'
import {ApprovalRows, type ListProps} from './ApprovalRows'
import {progressOf, tagsOf} from './tags'

/** Approvals that the user has handled, and what became of them. */
export function ApprovalApprovedList(props: ListProps) {
  return (
    <ApprovalRows
      {...props}
      draw={(row, open) => {
        const progress = progressOf(row)
        return (
          <ApprovalCard
            record={row}
            person={{id: row.sysUserId, name: row.applyPeople}}
            tags={tagsOf('handled', row)}
            onPress={open}>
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
