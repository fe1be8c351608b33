import {useNavigation, useRoute, type RouteProp} from '@react-navigation/native'
import type {NativeStackNavigationProp} from '@react-navigation/native-stack'
import type {Talk} from './records'

/** The screens of the work circle and what each is opened with. */
export type CircleRoutes = {
  Home: undefined
  CircleHome: undefined
  TalkCreate: undefined
  TalkDetail: Talk & {currentUserId?: string}
  PersonInfo: {userId: string; talkId?: string}
  AddIntroduction: {userId: string}
}

export const useCircleNavigation = () => useNavigation<NativeStackNavigationProp<CircleRoutes>>()

/** What the screen of a route was opened with. */
export const useCircleParams = <Route extends keyof CircleRoutes>() =>
  useRoute<RouteProp<CircleRoutes, Route>>().params as CircleRoutes[Route]
