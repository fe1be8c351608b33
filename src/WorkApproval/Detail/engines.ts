import {granted} from '../../http/envelope'
import {wordOf} from '../../text/json'
import {ApprovalApi} from '../api'
import type {Engine} from './engine'
import {newerEngine} from './newerEngine'
import {olderEngine} from './olderEngine'

/** `startType` is how the servers name the engine of an approval. Lists and actions take any name for the newer one. */
export const engineOf = (startType: unknown): Engine => (wordOf(startType) ? newerEngine : olderEngine)
export const engineCalled = (startType: unknown): Engine => (startType === 'bpmn' ? newerEngine : olderEngine)
export const startTypeOf = (engine: Engine | undefined): string => (engine === newerEngine ? 'bpmn' : '')

/** On which engine an approval runs. Rejects where the server doesn't say. */
export const engineFor = async (processId: string, read = engineCalled): Promise<Engine> =>
  read((await granted(ApprovalApi.getProcessType({processId}))).data)

/** Both are asked for the application, as the one that has it would otherwise wait until the server has said which it is. */
export const askBoth = (processId: string) => [engineFor(processId), newerEngine.ask(processId), olderEngine.ask(processId)]
