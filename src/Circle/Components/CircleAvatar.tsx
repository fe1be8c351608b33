import {useEffect} from 'react'
import {createPeopleLookup} from '../../people/lookup'
import {colours} from '../../ui/colours'
import {NameSquare} from '../../ui/pictures/NameSquare'
import {Pressable} from '../../ui/Press'
import {phoneDesign} from '../../ui/scale'
import {CircleUserNamesApi} from '../api'
import {CircleUtils} from '../CircleUtils'
import {CircleImage} from './CircleCachedImage'

/** Whom an avatar shows, and how large, in design units. */
export type PeopleImageType = {
  width: number
  height: number
  radius: number
  userId: string
  userName?: string
  fontSize?: number
}

const CircleAvatarService = createPeopleLookup(async ids => (await CircleUserNamesApi.getNewUsernamesByIds(ids)).data ?? [])

/** A person's photograph, or the end of their name where there is none. */
export function CircleAvatar({data, isPrevImge}: {data: PeopleImageType; isPrevImge?: boolean}) {
  const {width, height, radius, userId, userName, fontSize} = data
  const {scaleSize} = phoneDesign
  const photo = CircleAvatarService.usePerson(userId)?.avatar
  useEffect(() => CircleAvatarService.ask(userId), [userId])

  const letters = (
    <NameSquare
      name={userName}
      size={scaleSize(width)}
      radius={scaleSize(radius)}
      fontSize={scaleSize(fontSize || 13)}
      colour={colours.initials}
    />
  )
  if (!photo) return letters
  const picture = <CircleImage url={{uri: photo}} width={width} height={height} radius={radius} waiting={letters} />
  if (!isPrevImge) return picture
  return (
    <Pressable
      accessibilityRole="imagebutton"
      accessibilityLabel={`${userName ?? ''}的头像`}
      onPress={() => CircleUtils.prevImage([{url: photo}], 0)}>
      {picture}
    </Pressable>
  )
}
