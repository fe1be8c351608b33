import {openOnHost} from '../../hostpage/openOnHost'
import {colours} from '../../ui/colours'
import {Tile} from '../../ui/Tiles'
import type {Member} from '../group'
import type {Role} from '../rights'
import {HeadImage} from './HeadImage'

const badges: Partial<Record<Role, [text: string, colour: string]>> = {
  owner: ['群主', colours.owner],
  admin: ['管理员', colours.admin],
}

type Props = {member: Pick<Member, 'userId' | 'userName'>; role?: Role; size?: number}

/** Somebody in a grid. A tap opens the host's page about them. */
export const MemberTile = ({member: {userId, userName}, role = 'member', size = 48}: Props) => (
  <Tile name={userName} badge={badges[role]} onPress={() => openOnHost('ToastExample', 'goToUserInfo', userId)}>
    <HeadImage userId={userId} userName={userName} size={size} radius={6} />
  </Tile>
)
