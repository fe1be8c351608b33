import {useNavigation, useRoute, type RouteProp} from '@react-navigation/native'
import type {NativeStackNavigationProp} from '@react-navigation/native-stack'
import type {ImSessionRecord} from '../../chat/records'

/** The recruiters' screens. */
export type RecruiterRoutes = {
  HrmSessionList: undefined
  /** `canSend`: the tools for pictures and files are there */
  ChatRoom: {dialog: ImSessionRecord; canSend: boolean}
  FastProcessList: {tab: number}
}

export const useRecruiterNavigation = () => useNavigation<NativeStackNavigationProp<RecruiterRoutes>>()

export const useRecruiterParams = <Route extends keyof RecruiterRoutes>() =>
  useRoute<RouteProp<RecruiterRoutes, Route>>().params as RecruiterRoutes[Route]
