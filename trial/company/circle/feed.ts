import type {Comment, Talk} from '../../../src/Circle/records.ts'
import {companies} from '../directory/companies.ts'
import {writers, type Person} from '../directory/people.ts'
import {seeded} from '../random.ts'
import {stateOf} from '../service.ts'
import {drawingSize, sceneOf} from './drawings.ts'
import {atTheOffice, atTheTradingHouse, type Draft, type Subject} from './posts.ts'

/** A post as the company keeps it; what a reader gets of it depends on the reader. */
export type Post = {
  id: number
  blocId: string
  author: Person
  content: string
  fileList: string
  createTime: number
  visible: number
  likedBy: Set<string>
  /** user id -> when */
  favouriteOf: Map<string, number>
  comments: Comment[]
}

type New<Made, Needed extends keyof Made> = Pick<Made, Needed> & Partial<Made>

export const newPost = (fields: New<Post, 'id' | 'blocId' | 'author' | 'content'>): Post => ({
  fileList: '',
  createTime: Date.now(),
  visible: 3,
  likedBy: new Set(),
  favouriteOf: new Map(),
  comments: [],
  ...fields,
})

/** No id comes twice, also where the newest post was deleted: the app remembers which ones are gone. */
export const nextPostId = (feed: {posts: Post[]; lastId: number}): number =>
  (feed.lastId = Math.max(feed.lastId, ...feed.posts.map(post => post.id)) + 1)

type Written = {post: Post; writer: Person; content: string; answered?: Comment; createTime?: number}

/** Puts a comment, or an answer to one, under a post. */
export function addComment({post, writer, content, answered, createTime = Date.now()}: Written): void {
  post.comments.push({
    id: post.id * 100 + post.comments.length + 1,
    feedId: post.id,
    feedType: answered ? 2 : 1,
    commentId: answered?.id ?? 0,
    content,
    fromUid: writer.userId,
    fromUname: writer.userName,
    toUid: answered?.fromUid ?? null,
    toUname: answered?.fromUname ?? null,
    likeCount: 0,
    createTime,
  })
}

const answers = [
  '太棒了！',
  '收到',
  '辛苦了，给你点赞',
  '支持！',
  '哈哈哈哈',
  '同感',
  '谢谢分享',
  '学到了',
  '厉害了',
  '👍',
  '赞一个',
  '说得好',
  '转给我们组看看',
  '终于等到了',
  '这个必须顶一下',
  '已转发给部门同事，谢谢提醒。',
]
const answersToPictures = ['照片拍得真好', '颜色真舒服', '求原图', '好想去现场', '这张可以当壁纸了']

const picturesOf = (subject: Subject, count: number, first: number): string =>
  JSON.stringify(
    Array.from({length: count}, (_, at) => {
      const number = sceneOf(subject, first + at)
      return {url: `/storage/scenes/${number}.jpg`, ...drawingSize(number)}
    }),
  )

const video = JSON.stringify([
  {
    width: 360,
    height: 640,
    url: '/storage/clip.mp4',
    size: 18_534,
    progress: 100,
    duration: 6000,
    orientation: 0,
    headImage: '',
  },
])

function mediaOf([, shows, pictures = 0]: Draft, id: number): string {
  if (!shows) return ''
  return shows === 'clip' ? video : picturesOf(shows, pictures, id % 7)
}

const minute = 60_000

const [office, tradingHouse] = companies

/** What a company's people write. The app asks a development server for the tenant "abc". */
const draftsOf = (blocId: string): Draft[] =>
  blocId === tradingHouse.blocId ? [...atTheTradingHouse, ...atTheOffice.slice(21)] : atTheOffice

/** A feed of `count` posts, the newest a few minutes old. */
export function feedOf(blocId: string, count: number, firstId: number, now: number): Post[] {
  const drafts = draftsOf(blocId)
  const staff = writers.filter(person => (person.blocId === tradingHouse.blocId) === (blocId === tradingHouse.blocId))
  let time = now - 4 * minute
  const posts = Array.from({length: count}, (_, at) => {
    const id = firstId + (count - 1 - at) * 3
    const random = seeded(id)
    const draft = drafts[at % drafts.length]!
    const author = staff[(id * 7) % staff.length]!
    const post = newPost({
      id,
      blocId,
      author,
      content: draft[0],
      fileList: mediaOf(draft, id),
      createTime: time,
      likedBy: new Set(staff.filter(() => random.chance(random.next() * 0.5)).map(person => person.userId)),
    })
    if (at % 3 === 0) post.likedBy.add(writers[0]!.userId)
    for (let number = random.below(at % 6 === 0 ? 34 : 6); number > 0; number -= 1) {
      const writer = random.pick(staff)
      const before = post.comments.at(-1)
      const answered = random.chance(0.25) && before?.fromUid !== writer.userId ? before : undefined
      addComment({
        post,
        writer,
        content: random.pick(draft[2] && random.chance(0.4) ? answersToPictures : answers),
        answered,
        createTime: Math.min(now - minute, time + post.comments.length * 7 * minute),
      })
    }
    time -= random.between(20, 60 * (at < 8 ? 5 : 40)) * minute
    return post
  })
  // The user has some favourites from the start.
  posts.slice(4, 9).forEach((post, at) => post.favouriteOf.set(writers[0]!.userId, now - (at + 1) * 90 * minute))
  return posts
}

const feeds = (now: number): Post[] => [
  ...feedOf(office.blocId, 68, 3000, now),
  ...feedOf(tradingHouse.blocId, 27, 9000, now),
  ...feedOf('abc', 24, 600, now),
]

/** What the work circle keeps. */
export const circleOf = stateOf(() => ({
  posts: feeds(Date.now()),
  lastId: 0,
  introductions: new Map(writers.slice(1).map(person => [person.userId, person.introduction])),
}))

/** The post as `reader` gets it. Addresses of the company's own files become whole ones. */
export function talkFor(post: Post, reader: Person, origin: string): Talk {
  return {
    id: post.id,
    circleId: 0,
    content: post.content,
    fileList: post.fileList && post.fileList.replaceAll('"url":"/', `"url":"${origin}/`),
    createTime: post.createTime,
    updateTime: String(post.createTime),
    userId: post.author.userId,
    userName: post.author.userName,
    likeBool: post.likedBy.has(reader.userId),
    likeCount: post.likedBy.size,
    commenCount: post.comments.length,
    commentList: post.comments.slice(-5).reverse(),
    visible: post.visible,
    favoriteCount: post.favouriteOf.size,
    favoriteStatus: post.favouriteOf.has(reader.userId) ? 1 : 0,
    favoriteTime: post.favouriteOf.get(reader.userId),
  }
}
