import {Avatar} from '../../ui/Avatar'
import {Tile, tileSize} from '../../ui/Tiles'
import type {Member} from './teams'

/** What stands over the picture of whoever runs the team. */
export const badgeOf = ({leads, manages}: Member): [text: string, colour: string] | undefined =>
  leads ? ['团长', '#3770EB'] : manages ? ['管理', '#1FB893'] : undefined

export const MemberTile = ({member}: {member: Member}) => (
  <Tile name={member.name} badge={badgeOf(member)}>
    <Avatar name={member.name} photo={member.avatar} size={tileSize} />
  </Tile>
)
