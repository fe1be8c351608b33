import {Avatar} from '../ui/pictures/Avatar'
import {Tile, tileSize, type TileProps} from '../ui/Tiles'
import type {Person} from './person'

type Props = Omit<TileProps, 'name' | 'children'> & {person: Pick<Person, 'name' | 'avatar'>}

/** Somebody in a grid, with their photograph. */
export const PersonTile = ({person: {name, avatar}, ...tile}: Props) => (
  <Tile name={name} {...tile}>
    <Avatar name={name} photo={avatar} size={tileSize} />
  </Tile>
)
