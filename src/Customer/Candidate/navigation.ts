import {useNavigation, useRoute, type RouteProp} from '@react-navigation/native'
import type {NativeStackNavigationProp} from '@react-navigation/native-stack'
import type {ImSessionRecord} from '../../chat/records'

/** The candidates' screens. */
export type CandidateRoutes = {SessionList: undefined; listHome: {dialog: ImSessionRecord}}

export const useCandidateNavigation = () => useNavigation<NativeStackNavigationProp<CandidateRoutes>>()

export const useCandidateParams = () => useRoute<RouteProp<CandidateRoutes, 'listHome'>>().params
