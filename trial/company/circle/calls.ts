import {GONE, Refusal, Reply, type Asked, type Calls} from '../service.ts'
import {addComment, circleOf, newPost, nextPostId, talkFor, type Post} from './feed.ts'

const fullPage = 20
const commentPage = 10

function postOf({company}: Asked, id: unknown): Post {
  const post = circleOf(company).posts.find(one => one.id === Number(id))
  if (!post) throw new Refusal(GONE, '该说说已被删除')
  return post
}

/** The newest posts, or those that are older than one. */
function page({company, user, body, origin}: Asked, belongs: (post: Post) => boolean) {
  const limit = body?.startId ? Number(body.startId) : Infinity
  return circleOf(company)
    .posts.filter(post => post.blocId === body?.blocId && belongs(post) && post.id < limit)
    .sort((a, b) => b.id - a.id)
    .slice(0, fullPage)
    .map(post => talkFor(post, user, origin))
}

function comment(asked: Asked): void {
  const {user: writer, body} = asked
  const post = postOf(asked, body.feedId)
  if (!String(body.content ?? '').trim()) throw new Refusal(10400, '评论内容不能为空')
  const answered = post.comments.find(one => one.id === body.commentId)
  addComment({post, writer, content: body.content, answered})
}

export const calls: Calls = {
  'POST /im-circle/circle/feed/getList': asked =>
    new Reply({code: 10200, message: 'success', data: page(asked, () => true), timestamp: Date.now()}),

  'POST /im-circle/circle/feed/checkNewFeed': ({company, body}) => {
    const since = body.newFeedTime ? Date.parse(`${body.newFeedTime.replace(' ', 'T')}+08:00`) : Date.now()
    return circleOf(company).posts.filter(post => post.blocId === body.blocId && post.createTime > since).length
  },

  'POST /im-circle/circle/feed/add': ({company, user, body, origin}) => {
    const {blocId, content, fileList, visible} = body
    const post = newPost({id: nextPostId(circleOf(company)), blocId, author: user, content, fileList, visible})
    circleOf(company).posts.push(post)
    return talkFor(post, user, origin)
  },

  'GET /im-circle/circle/feed/getById': asked => talkFor(postOf(asked, asked.query.id), asked.user, asked.origin),

  'GET /im-circle/circle/feed/delete': asked => {
    const post = postOf(asked, asked.query.id)
    if (post.author.userId !== asked.user.userId) throw new Refusal(10403, '只能删除自己的说说')
    circleOf(asked.company).posts = circleOf(asked.company).posts.filter(one => one !== post)
  },

  'POST /im-circle/circle/feed/getUserList': asked => page(asked, post => post.author.userId === asked.body.personId),

  'POST /im-circle/circle/like/add': asked => {
    postOf(asked, asked.query.feedId).likedBy.add(asked.user.userId)
  },
  'GET /im-circle/circle/like/cancel': asked => {
    postOf(asked, asked.query.feedId).likedBy.delete(asked.user.userId)
  },

  'POST /im-circle/circle/comment/getList': asked => {
    const from = (Number(asked.body.current) - 1) * commentPage
    return [...postOf(asked, asked.body.feedId).comments].reverse().slice(from, from + commentPage)
  },
  'POST /im-circle/circle/comment/add': comment,

  'POST /im-circle/circle/favorite/add/:id': asked => {
    postOf(asked, asked.path.id).favouriteOf.set(asked.user.userId, Date.now())
  },
  'POST /im-circle/circle/favorite/delete/:id': asked => {
    postOf(asked, asked.path.id).favouriteOf.delete(asked.user.userId)
  },
  'POST /im-circle/circle/favorite/getList/': asked => page(asked, post => post.favouriteOf.has(asked.body.userId)),

  'POST /im-circle/circle/personal/getPersonal': ({company, user}) => ({
    userId: user.userId,
    introduction: circleOf(company).introductions.get(user.userId) ?? '',
  }),
  'POST /im-circle/circle/personal/getById': ({company, query}) => ({
    userId: query.userId,
    introduction: circleOf(company).introductions.get(query.userId ?? '') ?? '',
  }),
  'POST /im-circle/circle/personal/updateInfo': ({company, user, body}) => {
    if (body.userId !== user.userId) throw new Refusal(10403, '只能修改自己的简介')
    circleOf(company).introductions.set(user.userId, body.introduction)
  },
}
