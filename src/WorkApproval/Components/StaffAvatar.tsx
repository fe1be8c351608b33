import {useEffect} from 'react'
import {Image} from 'react-native'
import {Avatar} from '../../ui/pictures/Avatar'
import {ApprovalImages} from '../Assets/images'
import {ApprovalStaff} from '../photographs'

type Props = {
  who: {id: string; name: string}
  size: number
  radius?: number
  /** a figure stands there in place of the name */
  nameless?: boolean
}

/** An approver's photograph, or the end of their name where there is none or it has yet to come. */
export function StaffAvatar({who: {id, name}, nameless, ...look}: Props) {
  useEffect(() => ApprovalStaff.ask(id), [id])
  const photo = ApprovalStaff.usePerson(id)?.avatar
  const {size, radius} = look
  if (!photo && nameless)
    return <Image source={ApprovalImages.Common.people} style={{width: size, height: size, borderRadius: radius}} />
  return <Avatar name={name} photo={photo} {...look} />
}
