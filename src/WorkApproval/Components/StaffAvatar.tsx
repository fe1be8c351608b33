import {useEffect} from 'react'
import {Avatar} from '../../ui/Avatar'
import {ApprovalStaff} from '../people'

type Props = {who: {id: string; name: string}; size: number; radius?: number}

/** An approver's photograph, or the end of their name where there is none or it has yet to come. */
export function StaffAvatar({who: {id, name}, ...look}: Props) {
  useEffect(() => ApprovalStaff.ask(id), [id])
  return <Avatar name={name} photo={ApprovalStaff.usePerson(id)?.avatar} {...look} />
}
