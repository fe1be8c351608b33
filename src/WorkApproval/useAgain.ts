import {useLogin, useLoginAgain} from '../hostpage/hooks'

/** For what tries once more. Where nobody could be logged in, that comes first. */
export function useAgain(ask: () => void): () => void {
  const logInAgain = useLoginAgain()
  return useLogin() === 'failed' ? logInAgain : ask
}
