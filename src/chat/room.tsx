import {createContext, use, useEffect, type ReactNode} from 'react'
import type {ImageSourcePropType} from 'react-native'
import {useStore} from 'zustand'
import {useShallow} from 'zustand/react/shallow'
import {useLogin, usePage} from '../hostpage/hooks'
import {whenInFront} from '../ui/overlays/pages'
import type {ChatEngine} from './chat'
import type {ChatState} from './core'
import type {ImMessageRecord, ImSessionRecord} from './records'

/** How one of the chats looks, and what its host does for it. */
export type Look = {
  accent: string
  /** the button that sends, where it isn't in the accent */
  send?: string
  /** the ground of own messages */
  own: string
  avatarSize: number
  /** for people without a photograph */
  ownFace: ImageSourcePropType
  otherFace: ImageSourcePropType
  /** what the title says while the line is lost */
  lost: string
  showFile: (name: string, address: string, kind: string) => void
}

type Room = {chat: ChatEngine; look: Look}

const RoomContext = createContext<Room | undefined>(undefined)

/** Stands around the screens of a chat, which knows by it that somebody looks at it. */
export function ChatRoot({chat, look, children}: Room & {children: ReactNode}) {
  useEffect(() => chat.attend(), [chat])

  const {id: page, close} = usePage()
  const login = useLogin()
  // A page that still waits for its launch gets a new login.
  const isTakenOver = useStore(chat.store, now => now.isTakenOver) && login === 'in'
  // The host closes what lies on top, which may be another page by now.
  useEffect(() => (isTakenOver ? whenInFront(page, close) : undefined), [isTakenOver, page, close])

  return <RoomContext value={{chat, look}}>{children}</RoomContext>
}

export function useRoom(): Room {
  const room = use(RoomContext)
  if (!room) throw new Error('drawn outside a chat')
  return room
}

/** A part of the chat's state, as it is by now. */
export const useChat = <Part,>(select: (state: ChatState) => Part): Part => useStore(useRoom().chat.store, useShallow(select))

const none: ImMessageRecord[] = []

/** The messages of a dialog, newest first. */
export function useMessages(dialog: ImSessionRecord): ImMessageRecord[] {
  const {chat} = useRoom()
  const key = chat.profile.keyOfDialog(dialog)
  return useStore(chat.store, ({messages}) => messages[key] ?? none)
}
