import {Image, StyleSheet, View} from 'react-native'
import {useClosePage} from '../../hostpage/hooks'
import {colours} from '../../ui/colours'
import {Pressable} from '../../ui/Press'
import {officeDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {ApprovalImages} from '../Assets/images'
import {useApprovalNavigation} from '../navigation'
import {useChanged, useSearched} from './events'
import {useInbox} from './inbox'
import {ListFrame} from './ListFrame'
import {InboxTabs, useLaunchedInbox} from './tabs'

const source = 'Home'
const {Common} = ApprovalImages

const entries = [
  {label: '发起审批', icon: Common.launch, route: 'LaunchList'},
  {label: '我提交的', icon: Common.submit, route: 'MySubmitted'},
  {label: '抄送我的', icon: Common.copyToMe, route: 'CopyToMy'},
  {label: '审批统计', icon: Common.statistics, route: 'ApprovalStatistics'},
] as const

/** Where the approvals begin: the ways to everything, and what waits for the user. */
export function Home() {
  const closePage = useClosePage()
  const inbox = useLaunchedInbox({notices: false})
  const {listType} = useInbox(inbox)
  const {lists} = inbox

  useSearched(source, inbox.search)
  useChanged(source, inbox.reload)
  useChanged('MySubmitted', inbox.refreshList)

  return (
    <ListFrame
      title="审批"
      source={source}
      list={lists[listType]}
      empties
      deleteIcon={Common.search_delete_grey}
      goBack={closePage}
      head={<Entries />}>
      <InboxTabs inbox={inbox} source={source} />
    </ListFrame>
  )
}

function Entries() {
  const navigation = useApprovalNavigation()
  return (
    <View style={styles.entries}>
      {entries.map(({label, icon, route}) => (
        <Pressable key={route} style={styles.entry} onPress={() => navigation.navigate(route, {source})}>
          <Image source={icon} style={styles.icon} />
          <Text style={styles.label}>{label}</Text>
        </Pressable>
      ))}
    </View>
  )
}

const {scaleSize} = officeDesign

const styles = StyleSheet.create({
  entries: {
    width: '93.6%',
    height: scaleSize(156),
    flexDirection: 'row',
    alignSelf: 'center',
    alignItems: 'center',
    justifyContent: 'space-evenly',
    marginTop: scaleSize(24),
    borderRadius: scaleSize(16),
    backgroundColor: colours.white,
  },
  entry: {alignItems: 'center'},
  icon: {width: scaleSize(72), height: scaleSize(72)},
  label: {marginTop: scaleSize(8), fontSize: scaleSize(24), color: colours.tool},
})
