import {DeedTile, TilesCard} from '../../ui/Tiles'
import {GroupImages} from '../assets/images'
import {MemberTile} from '../Components/MemberTile'
import {named, type Group} from '../group'
import {useGroupNavigation} from '../navigation'
import {useRights, type GroupPage} from '../page'
import {roleOf} from '../rights'

type Props = {
  page: GroupPage
  group: Group
  /** how many tiles it has room for */
  tiles?: number
}

/** The first members of a group, and how to change who is in it. */
export function GroupMemberGrid({page, group, tiles = 20}: Props) {
  const navigation = useGroupNavigation()
  const may = useRights(page)
  const members = page.settings.looksNamesUp ? group.groupMemberList : named(group.groupMemberList)
  const deeds = [may('invite'), may('remove')].filter(Boolean).length

  return (
    <TilesCard title="群成员" count={members.length} open={() => navigation.navigate('AllGroupMember')}>
      {members.slice(0, tiles - deeds).map(member => (
        <MemberTile key={member.userId} member={member} role={roleOf(group, member.userId)} />
      ))}
      {may('invite') && (
        <DeedTile name="邀请" picture={GroupImages.Group.groupAdd} onPress={() => navigation.navigate('AddGroupMembers')} />
      )}
      {may('remove') && (
        <DeedTile name="删除" picture={GroupImages.Group.groupDel} onPress={() => navigation.navigate('DelGroupMembers')} />
      )}
    </TilesCard>
  )
}
