import {create} from 'zustand'
import {useShallow} from 'zustand/react/shallow'
import {claim, forget, stored, storeLater} from '../device/storage'
import {newIn} from '../ui/lists/pager'
import {readPosts, type Comment, type Talk} from './records'

/*
 * Posts live once, here. Feed, post and person pages keep ids and draw the post from the store, so a like shows
 * everywhere. For the next start, and for times without a network, the store writes itself to the device a while after its
 * last change. It stops when the login is lost, and drops what belongs to another user or company.
 */

type Posts = Record<string, Talk>
type Id = number | string

const shownAtStart = 10
const saveAfter = 200

type State = {
  talkData: Posts
  /** posts that no longer exist, whoever still lists them */
  deleted: readonly number[]
}

const useTalks = create<State>(() => ({talkData: {}, deleted: []}))
const posts = (): Posts => useTalks.getState().talkData
const show = (talkData: Posts): void => useTalks.setState({talkData})

const saving = storeLater('talkList', posts, saveAfter)
let keeps = true

function change(talkData: Posts): void {
  show(talkData)
  if (keeps) saving.later()
}

function patch(id: Id, fields: (post: Talk) => Partial<Talk>): void {
  const post = posts()[id]
  if (post) change({...posts(), [id]: {...post, ...fields(post)}})
}

function storedPosts(): Posts {
  saving.flush()
  return byId(readPosts(Object.values(stored('talkList'))).rows)
}

const newestFirst = (talkData: Posts): Talk[] => Object.values(talkData).sort((a, b) => b.id - a.id)
const existing = (list: Talk[], {deleted}: Pick<State, 'deleted'> = useTalks.getState()): Talk[] =>
  list.filter(({id}) => !deleted.includes(id))
const byId = (list: Talk[]): Posts => Object.fromEntries(existing(list).map(post => [post.id, post]))

/** A post that comes again as it is known stays the same one, so that whoever draws it needn't do so anew. */
function asKnown(post: Talk): Talk {
  const known = posts()[post.id]
  return known && JSON.stringify(known) === JSON.stringify(post) ? known : post
}

const changedSince = (before: Posts): Posts =>
  Object.fromEntries(Object.entries(posts()).filter(([id, post]) => post !== before[id]))

/** The posts that the work circle knows. */
export const TalkStore = {
  get: (id: Id): Talk | undefined => posts()[id],
  newestId: (): number => newestFirst(posts())[0]?.id ?? 0,
  usePost: (id: Id): Talk | undefined => useTalks(state => state.talkData[id]),
  /** The ids of all posts, the newest first. Changes of a post leave them as they are. */
  useIds: (): number[] =>
    useTalks(
      useShallow(state =>
        Object.keys(state.talkData)
          .map(Number)
          .sort((a, b) => b - a),
      ),
    ),

  nullObjTalkData: (): void => show({}),

  /** Shows all posts that the device knows; gives the newest id. */
  initTalkData(): number | undefined {
    show({...storedPosts(), ...posts()})
    return TalkStore.newestId() || undefined
  },

  /** Shows the newest of the stored posts. The others are dropped with the next change. */
  getTalkDataFirstPage(): void {
    show(byId(newestFirst(storedPosts()).slice(0, shownAtStart)))
  },

  /** All posts as they stand. Whoever asks a server for some keeps them, to say later which have changed since. */
  all: posts,

  /**
   * Takes over a page of the server, which has all posts that there are `from` one id and `below` another: those that
   * aren't in it were deleted, or may no longer be seen. What has changed since the page was asked for stays: the page may
   * not know of it.
   */
  mergePage(page: Talk[], {from, below}: {from: number; below: number}, before = posts()): void {
    const others = Object.values(posts()).filter(({id}) => id < from || id >= below)
    change({...byId(others), ...byId(page.map(asKnown)), ...changedSince(before)})
  },

  addTalkData: (post: Talk): void => TalkStore.addPosts([post]),

  addPosts(added: Talk[], before = posts()): void {
    if (added.length > 0) change({...posts(), ...byId(added.map(asKnown)), ...changedSince(before)})
  },

  /** The posts of a list that still exist. */
  useExisting(list: Talk[]): Talk[] {
    const deleted = useTalks(state => state.deleted)
    return existing(list, {deleted})
  },

  removeTalkData(id: Id): void {
    useTalks.setState(({deleted}) => ({deleted: [...deleted, Number(id)]}))
    if (!posts()[id]) return
    const {[id]: _, ...others} = posts()
    change(others)
  },

  /** Replaces a post that is known; another one isn't added. */
  updateTalkData: (post: Talk): void => patch(post.id, () => post),

  like: (id: Id, liked: boolean): void =>
    patch(id, ({likeCount}) => ({likeBool: liked, likeCount: Math.max(0, (likeCount || 0) + (liked ? 1 : -1))})),

  favourite: (id: Id, marked: boolean): void =>
    patch(id, ({favoriteCount}) => ({
      favoriteStatus: marked ? 1 : 0,
      favoriteCount: Math.max(0, (favoriteCount || 0) + (marked ? 1 : -1)),
    })),

  /** Puts a new comment before those that are known. */
  comment: (id: Id, comment: Comment): void =>
    patch(id, ({commentList, commenCount}) => ({
      commentList: [comment, ...(commentList ?? [])],
      commenCount: commenCount + 1,
    })),

  /** Puts a further page of comments behind those that are known. Each comment stands once. */
  updateComment: (id: Id, comments: Comment[]): void =>
    patch(id, ({commentList}) => {
      const held = commentList ?? []
      return {commentList: [...held, ...newIn(comments, held, comment => comment.id)]}
    }),

  /**
   * Says whose posts come from now on: a user's in a company. Another one's are dropped, in which hearts may be set
   * and companies be mixed.
   */
  belongTo(owner: string): void {
    keeps = true
    if (!claim('talkList', owner)) return
    saving.cancel()
    useTalks.setState({talkData: {}, deleted: []})
  },

  /** Nobody is logged in any more: nothing is stored until somebody is, also of what is still on its way. */
  forgetStored(): void {
    keeps = false
    saving.cancel()
    forget('talkList')
  },
}
