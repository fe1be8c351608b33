import type {ByEnvironment} from '../../deployment/endpoints'
import {ofEnvironment} from '../http/endpoints'

/** Approvals and reports know an environment by its text alone: a number names none. */
export const ofNamedEnvironment = <Value>(table: ByEnvironment<Value>, env: unknown): Value =>
  ofEnvironment(table, typeof env === 'string' ? env : undefined)
