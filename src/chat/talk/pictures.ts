import {createContext} from 'react'
import {textOf} from '../../text/json'
import {contentOf} from '../content'
import {ImMessageType, type ImMessageRecord} from '../records'

/** The messages of the conversation that is open, where there is one. */
export const OpenConversation = createContext<ImMessageRecord[] | undefined>(undefined)

/** The pictures of a conversation in the order of its messages, and the place of the one that belongs to a message. */
export function picturesOf(messages: ImMessageRecord[], flowId: string): {pictures: {url: string}[]; index: number} {
  const found = messages.filter(({type}) => type === ImMessageType.PICTURE_MESSAGE)
  const pictures = found.map(message => ({url: textOf(contentOf(message).url)}))
  return {
    pictures,
    index: Math.max(
      0,
      found.findIndex(message => message.flowId === flowId),
    ),
  }
}
