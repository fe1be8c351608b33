import {useNavigation} from '@react-navigation/native'
import type {NativeStackNavigationProp} from '@react-navigation/native-stack'

/** The screens of the customers' chat. */
export type ClientRoutes = {Home: undefined; LeaveMessage: undefined}

export const useClientNavigation = () => useNavigation<NativeStackNavigationProp<ClientRoutes>>()
