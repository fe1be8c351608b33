import type {ReactNode} from 'react'
import {TilesCard} from '../../ui/Tiles'
import {useGroupNavigation} from '../navigation'

/** How many are in a group, which leads to all of them, and tiles for some. */
export function MembersCard({count, children}: {count: number; children: ReactNode}) {
  const navigation = useGroupNavigation()
  return (
    <TilesCard title="群成员" count={count} open={() => navigation.navigate('AllGroupMember')}>
      {children}
    </TilesCard>
  )
}
