import {createStore, useStore} from 'zustand'
import {commentsOn, favour, groupOf, markCopy, neighboursOf, type Comment, type Group, type Neighbours} from './around'
import type {Engine, Told} from './engine'
import {engineFor, engineOf} from './engines'

/** All that belongs to the approval on show. The next one begins with none of it. */
export type Approval = Told & {
  id: string
  engine?: Engine
  /** why there is no content */
  failure?: Error
  /** missing as long as nobody can say whether others wait */
  neighbours?: Neighbours
  /** missing until they have come */
  comments?: Comment[]
  /** they couldn't be loaded, or not anew */
  lacksComments?: boolean
  /** missing as long as nobody can say whether there is one */
  group?: Group
}

type PageState = {
  approval: Approval
  /** there are answers to come */
  loading: boolean
  /** the approval from which a link led here */
  cameFrom?: string
}

const blank = (id: string): Approval => ({
  id,
  informed: [],
  buttons: [],
  signs: false,
  favourite: false,
  pinned: false,
})

const around = [neighboursOf, commentsOn, groupOf]

type News = Partial<Approval> | undefined

/** The page of an approval, which can go on to others. */
export function createApprovalPage() {
  const store = createStore<PageState>(() => ({approval: blank(''), loading: false}))
  const now = store.getState
  let turn = 0

  /** Takes news of the approval on show. Once another one is there, it takes no more. */
  function listener() {
    const mine = turn
    return (news: News): void => {
      if (news && mine === turn) store.setState(({approval}) => ({approval: {...approval, ...news}}))
    }
  }

  /** `likely` is the engine by the list's word: the server has the last one, but isn't waited for. */
  async function show(id: string, known?: Engine, likely?: Engine): Promise<void> {
    const mine = (turn += 1)
    const draw = listener()
    // Many answers come close together. The form shows at once, and all others a moment later as one.
    let news: Partial<Approval> = {}
    let timer: ReturnType<typeof setTimeout> | undefined
    const drawNews = () => {
      clearTimeout(timer)
      timer = undefined
      draw(news)
      news = {}
    }
    const tell = (more: News): void => {
      news = {...news, ...more}
      if (more?.content) drawNews()
      else timer ??= setTimeout(drawNews)
    }
    const check = async () => {
      const engine = await engineFor(id).catch(() => likely)
      if (engine !== likely && mine === turn) void show(id, engine)
    }
    const {approval: before} = now()
    // The newer engine doesn't tell whether it is a favourite, so what is known of that stays.
    store.setState({approval: {...blank(id), favourite: before.id === id && before.favourite}, loading: true})
    try {
      const engine = known ?? likely ?? (await engineFor(id))
      if (mine !== turn) return
      tell({engine})
      // A phone sends few requests at once, and the form is what the user waits for.
      const reading = engine.read(id, tell)
      if (likely) void check()
      await Promise.all([reading, ...around.map(async ask => tell(await ask(id))), markCopy(id, {isRead: 1})])
    } catch (failure) {
      tell({failure: failure as Error})
    } finally {
      drawNews()
      if (mine === turn) store.setState({loading: false})
    }
  }

  /** Asks for something of the approval on show, or changes it. Whether there was an answer. */
  async function ask(answer: (approval: Approval) => Promise<News>): Promise<boolean> {
    const tell = listener()
    const news = await answer(now().approval)
    tell(news)
    return news !== undefined
  }

  function move(way: 'before' | 'after'): boolean {
    const neighbour = now().approval.neighbours?.[way]
    if (neighbour) void show(neighbour.id, neighbour.engine)
    return neighbour !== undefined
  }

  return {
    store,
    now,

    /** The host opens an approval, or a list, which knows its `startType`. */
    open(id: string, startType?: string | null): Promise<void> {
      store.setState({cameFrom: undefined})
      return show(id, undefined, startType === undefined ? undefined : engineOf(startType))
    },

    /** Goes to the approval before or after this one. False where there is none. */
    move,

    /**
     * Something was done with an approval: it shows anew, or the one after it does, where there was a `next` one. Nothing
     * happens when another one is on show by now.
     */
    done(id: string, next?: string): void {
      const {approval} = now()
      if (approval.id !== id) return
      if (!next) void show(id, approval.engine)
      // Loaded anew meanwhile, the page may not know any more which one that is.
      else if (!move('after')) void show(next)
    },

    follow(link: string): Promise<void> {
      store.setState({cameFrom: now().approval.id})
      return show(link)
    },

    /** Returns from a link. False where none led here. */
    leaveLink(): boolean {
      const {cameFrom} = now()
      if (cameFrom === undefined) return false
      store.setState({cameFrom: undefined})
      void show(cameFrom)
      return true
    },

    loadComments: () => ask(({id}) => commentsOn(id)),
    loadGroup: () => ask(({id}) => groupOf(id)),
    favour: (favourite: boolean) => ask(({id}) => favour(id, favourite)),
    pin: (pinned: boolean) => ask(async ({id}) => ((await markCopy(id, {isSign: pinned ? 1 : 0})) ? {pinned} : undefined)),
  }
}

export type ApprovalPage = ReturnType<typeof createApprovalPage>

export const useApprovalPage = (page: ApprovalPage): PageState => useStore(page.store)
