import {createContext} from 'react'
import {isRecord, parseJson, textOf} from '../text/json'

/** The type of a message that holds a picture; the body is JSON text with its address. */
export const PICTURE_MESSAGE = 10002

export type ChatMessage = {flowId: string; type: number; body: string}

/** The messages of the conversation that is open, where there is one. */
export const OpenConversation = createContext<ChatMessage[] | undefined>(undefined)

/** The pictures of a conversation, and the place of the one that belongs to a message. */
export function picturesOf(messages: ChatMessage[], flowId: string): {pictures: {url: string}[]; index: number} {
  const found = messages.filter(({type}) => type === PICTURE_MESSAGE)
  const pictures = found.map(({body}) => {
    const picture = parseJson(body)
    return {url: isRecord(picture) ? textOf(picture.url) : ''}
  })
  return {pictures, index: Math.max(0, found.findIndex(message => message.flowId === flowId))}
}
