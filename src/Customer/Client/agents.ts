import {create} from 'zustand'
import {forgotten} from '../../chat/chat'
import {ImMessageType as Type, type ImFrame} from '../../chat/records'
import {clientChat} from './clientChat'

type Agent = {name: string; photo: string}

/** Who has served the customer, by id: messages name their writer by that alone. */
export const useAgents = create<Record<string, Agent>>(() => ({}))

clientChat.bus.$on(forgotten, () => useAgents.setState({}, true))
clientChat.bus.$on(String(Type.PERSONNEL_RECEPTION), ({body: {fid, fname = '', favatar = ''}}: ImFrame) => {
  if (fid) useAgents.setState({[fid]: {name: fname, photo: favatar}})
})
