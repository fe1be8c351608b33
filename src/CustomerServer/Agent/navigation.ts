import {useNavigation, useRoute, type RouteProp} from '@react-navigation/native'
import type {NativeStackNavigationProp} from '@react-navigation/native-stack'
import type {ImSessionRecord} from '../../chat/records'

/** The agents' screens. Each stays with the conversation for which it was opened. */
export type AgentRoutes = {
  Home: undefined
  ChatRoom: {dialog: ImSessionRecord; ended: boolean}
  Transmit: {dialog: ImSessionRecord}
  BusinessArchive: {dialog: ImSessionRecord}
}

export const useAgentNavigation = () => useNavigation<NativeStackNavigationProp<AgentRoutes>>()

export const useAgentParams = <Route extends keyof AgentRoutes>() =>
  useRoute<RouteProp<AgentRoutes, Route>>().params as AgentRoutes[Route]
