import {createPeopleLookup} from '../people/lookup'
import {recordsOf, textOf, wordOf} from '../text/json'
import type {GroupApi} from './api'

let asker: GroupApi | undefined

/** Photographs are looked up by whoever uses the package now. */
export const lookUpAs = (api: GroupApi): void => void (asker = api)

/** People's photographs, kept for as long as the package runs. */
export const GroupAvatarCache = createPeopleLookup(async ids => {
  const reply = await asker?.GroupFetchUserAvatars(ids)
  return recordsOf(reply?.data).map(({id, avatar}) => ({id: wordOf(id), avatar: textOf(avatar)}))
})
