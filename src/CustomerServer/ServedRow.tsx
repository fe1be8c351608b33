import type {ComponentProps} from 'react'
import {silent, waitedTooLong} from '../chat/dialogs'
import {DialogRow} from '../chat/parts/DialogRow'
import {isOfSystem, type ImSessionRecord} from '../chat/records'

type Props = {dialog: ImSessionRecord} & Pick<
  ComponentProps<typeof DialogRow>,
  'times' | 'label' | 'content' | 'unread' | 'onPress'
>

/** A customer or a candidate in the list of whoever serves him. */
export function ServedRow({dialog, ...row}: Props) {
  const {favatar, fgender, fname, transferFlag, toPositionName, channelName, state} = dialog
  return (
    <DialogRow
      {...row}
      dialog={dialog}
      photo={favatar}
      gender={fgender}
      name={fname}
      transferred={transferFlag === 1}
      tags={isOfSystem(dialog) ? [] : [{text: toPositionName}, {text: channelName, filled: true}]}
      warns={state === waitedTooLong}
      silent={state === silent}
    />
  )
}
