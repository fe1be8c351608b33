import type {ComponentProps, ReactElement} from 'react'
import {isOfSystem, type ImMessageRecord} from '../records'
import {Conversation, useDialog} from '../talk/Conversation'
import {RecruitingMessage} from './RecruitingMessage'

type Props = Omit<ComponentProps<typeof Conversation>, 'draw' | 'isClosed' | 'fromTop'> &
  Pick<ComponentProps<typeof RecruitingMessage>, 'card' | 'exchange'> & {
    /** what the service tells of its sessions */
    notice?: (message: ImMessageRecord) => ReactElement | undefined
  }

/** A talk between recruiter and candidate, or what the system has told one of them. `dialog` is as it was opened. */
export function RecruitingTalk({card, exchange, notice, ...talk}: Props) {
  const dialog = useDialog(talk.dialog)
  const isSystem = isOfSystem(dialog)
  return (
    <Conversation
      {...talk}
      draw={(message, writeAnew) => (
        <RecruitingMessage
          message={message}
          dialog={dialog}
          writeAnew={writeAnew}
          card={card}
          exchange={exchange}
          notice={notice?.(message)}
        />
      )}
      isClosed={isSystem}
      fromTop={isSystem}
    />
  )
}
