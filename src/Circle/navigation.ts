import {CommonActions, useNavigation, useRoute, type RouteProp} from '@react-navigation/native'
import type {NativeStackNavigationProp} from '@react-navigation/native-stack'
import type {CircleGroupInfo} from './CircleStore'
import type {Talk} from './records'

/** The screens of the work circle and what each is opened with. */
export type CircleRoutes = {
  Home: undefined
  CircleHome: undefined
  TalkCreate: undefined
  TalkDetail: Talk & {currentUserId?: string}
  PersonInfo: {userId: string}
  AddIntroduction: {userId: string}
  ExhibitionScope: {circleType: number; setCircleType?: (circleType: number) => void} | undefined
  CircleCreate: undefined
  CircleSetup: {id: number; name: string; circleName: string; circleIntroduce: string; circleHeadImg: string}
  CircleDetail: CircleGroupInfo | undefined
  CircleList: undefined
  PreviewFile: {flowId: string} | undefined
}

export const useCircleNavigation = () => useNavigation<NativeStackNavigationProp<CircleRoutes>>()

/** Opens a screen, also where one of its kind lies below. Of two quick taps the second does nothing. */
export function usePush(): (...to: Parameters<ReturnType<typeof useCircleNavigation>['push']>) => void {
  const navigation = useCircleNavigation()
  return (...to) => navigation.isFocused() && navigation.push(...to)
}

/** Takes the screen away, also where others lie over it: nobody comes back to what is gone. */
export function useRemove(): () => void {
  const navigation = useCircleNavigation()
  const {key} = useRoute()
  return () =>
    navigation.dispatch(state => {
      const routes = state.routes.filter(route => route.key !== key)
      return CommonActions.reset({...state, routes, index: routes.length - 1})
    })
}

/** What the screen of a route was opened with. */
export const useCircleParams = <Route extends keyof CircleRoutes>() =>
  useRoute<RouteProp<CircleRoutes, Route>>().params as CircleRoutes[Route]
