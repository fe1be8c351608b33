import {createStore, useStore} from 'zustand'
import type {Answer} from '../../http/envelope'
import {serverTime} from '../../http/serverTime'
import {createPager, newIn} from '../../ui/lists/pager'
import {CircleFavoriteApi, CircleFeedApi} from '../api'
import {throughGate} from '../gate'
import type {Posts, Talk} from '../records'
import {CircleSession, ownerNow} from '../session'
import {TalkStore} from '../TalkStore'

const fullPage = 20

type Asked = {startId: number | null; blocId: string}

/**
 * One person's posts, or the posts that they favourited, page by page. A list holds which posts are in it; what
 * they say, and who likes them, is drawn from the post cache where that knows them.
 */
function createList(load: (page: Asked) => Promise<Answer<Posts>>, order: (post: Talk) => number) {
  const store = createStore<{posts: Talk[]}>(() => ({posts: []}))
  const held = () => store.getState().posts
  const hold = (posts: Talk[]) => store.setState({posts: posts.sort((a, b) => order(b) - order(a))})

  const pager = createPager({
    whose: ownerNow,
    async load(startId: number | null) {
      const before = TalkStore.all()
      return {...(await load({startId, blocId: CircleSession.blocId})), before}
    },
    take({done, data, before}, startId) {
      if (!done) return undefined
      const {rows, size} = data
      const known = startId === null ? [] : held()
      const added = newIn(rows, known, post => post.id)
      hold([...known, ...added])
      TalkStore.addPosts(added, before)
      return {next: Math.min(startId ?? Infinity, ...rows.map(post => post.id)), ended: size < fullPage}
    },
  })

  return {
    pager: throughGate(pager),
    store,
    /** For favourites. Loaded anew, a long list would lose the place of whoever sorts it out. */
    star(post: Talk, marked: boolean): void {
      const others = held().filter(({id}) => id !== post.id)
      hold(marked ? [{...post, favoriteTime: serverTime()}, ...others] : others)
      // A first page that is still on its way may not know of it.
      if (pager.store.getState().state !== 'ready') void pager.first()
    },
    /** Another company's posts don't stay, nor does an answer that is still on its way. */
    empty(): void {
      pager.reset()
      hold([])
    },
  }
}

type PostList = ReturnType<typeof createList>

export const usePosts = (list: PostList): Talk[] => TalkStore.useExisting(useStore(list.store, now => now.posts))

export const createLists = (userId: string) => ({
  written: createList(
    page => CircleFeedApi.getUserTalkList({...page, personId: userId}),
    post => post.id,
  ),
  liked: createList(
    page => CircleFavoriteApi.getCollectionList({...page, userId}),
    post => post.favoriteTime ?? 0,
  ),
})
