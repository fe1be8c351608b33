import {useEffect} from 'react'
import {Avatar} from '../../ui/Avatar'
import {ApprovalStaff} from '../people'

/** Somebody's photograph by their staff id; nothing until it has come. */
export function useStaffPhoto(staffId: string): string | undefined {
  useEffect(() => ApprovalStaff.ask(staffId), [staffId])
  return ApprovalStaff.usePerson(staffId)?.avatar
}

type Props = {who: {id: string; name: string}; size: number; radius?: number}

/** An approver's photograph, or the end of their name where there is none. */
export const StaffAvatar = ({who: {id, name}, ...look}: Props) => <Avatar name={name} photo={useStaffPhoto(id)} {...look} />
