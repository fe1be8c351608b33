import {approvalClientIds, approvalHosts} from '../../deployment'
import {ofNamedEnvironment} from '../office/environments'

/** The server of an environment. Only the texts "1" to "4" name one; everything else is the default server. */
export const getHost = (env: unknown): string => ofNamedEnvironment(approvalHosts, env)

/** By which client id tickets are asked for. */
export const getBClientId = (env: unknown): string => ofNamedEnvironment(approvalClientIds, env)
