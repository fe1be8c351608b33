import type {Company} from '../company.ts'
import type {Service} from '../service.ts'
import {calls} from './calls.ts'
import {addComment, circleOf, feedOf, newPost, nextPostId, type Post} from './feed.ts'

const postOf = (company: Company, id: number): Post => {
  const post = circleOf(company).posts.find(one => one.id === id)
  if (!post) throw new Error(`there is no post ${id}`)
  return post
}

export const circle: Service = {
  calls,
  acts: {
    post(company, person, {content = '大家好！', fileList = ''}) {
      const id = nextPostId(circleOf(company))
      circleOf(company).posts.push(newPost({id, blocId: person.blocId, author: person, content, fileList}))
      return {id}
    },

    like: (company, person, {id}) => void postOf(company, id).likedBy.add(person.userId),

    favourite: (company, person, {id}) => void postOf(company, id).favouriteOf.set(person.userId, Date.now()),

    comment: (company, writer, {id, content = '赞'}) => addComment({post: postOf(company, id), writer, content}),

    delete(company, _person, {id}) {
      const feed = circleOf(company)
      feed.posts = feed.posts.filter(post => post !== postOf(company, id))
    },

    /** The feed of a company that has written for years. */
    fillFeed(company, {blocId}, {count}) {
      circleOf(company).posts = feedOf(blocId, count, 3000, Date.now())
    },
  },
}
