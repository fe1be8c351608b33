import {useEffect} from 'react'
import {Avatar} from '../../ui/pictures/Avatar'
import {phoneDesign} from '../../ui/scale'
import {GroupAvatarCache} from '../photographs'

type Props = {
  userId: string
  userName: string
  /** in the design's units, as the radius is */
  size?: number
  radius?: number
}

/** Somebody's photograph, or the end of their name for as long as none is known. */
export function HeadImage({userId, userName, size = 46, radius = 8}: Props) {
  const photo = GroupAvatarCache.usePerson(userId)?.avatar
  useEffect(() => GroupAvatarCache.ask(userId), [userId])
  return <Avatar name={userName} photo={photo} size={scaleSize(size)} radius={scaleSize(radius)} />
}

const {scaleSize} = phoneDesign
