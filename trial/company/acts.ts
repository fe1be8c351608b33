import type {Company} from './company.ts'
import {addComment, feedOf, newPost, nextPostId, type Post} from './feed.ts'
import type {Person} from './people.ts'

type Act = (company: Company, person: Person, details: any) => object | void

const postOf = (company: Company, id: number): Post => {
  const post = company.posts.find(one => one.id === id)
  if (!post) throw new Error(`there is no post ${id}`)
  return post
}

/** What somebody else can do while the user looks on. */
export const acts: Record<string, Act> = {
  post(company, person, {content = '大家好！', fileList = ''}) {
    const id = nextPostId(company)
    company.posts.push(newPost({id, blocId: person.blocId, author: person, content, fileList}))
    return {id}
  },

  like: (company, person, {id}) => void postOf(company, id).likedBy.add(person.userId),

  comment: (company, writer, {id, content = '赞'}) =>
    addComment({id: company.nextId(), post: postOf(company, id), writer, content}),

  delete(company, _person, {id}) {
    company.posts = company.posts.filter(post => post !== postOf(company, id))
  },

  /** Of the approvals that wait only these are left, on the newer engine, each in its organisation or in none. */
  keepWaiting(company, _person, {ids, orgs, pages = false}) {
    company.processes = company.processes.filter(process => process.state !== 4 || ids.includes(process.id))
    ids.forEach((id: string, at: number) =>
      Object.assign(company.processes.find(process => process.id === id)!, {
        bpmn: true,
        orgId: orgs[at],
        needsSignature: false,
        hasPage: pages,
      }))
  },

  /** Says how the company keeps an approval: on the newer engine, or as a tree or graph on the older one. */
  keepAs(company, _person, {id, form, ...more}) {
    const process = company.processes.find(one => one.id === id)
    Object.assign(process!, {bpmn: form === 'newer', graph: form === 'graph', ...more})
  },

  /** The feed of a company that has written for years. */
  fillFeed(company, {blocId}, {count}) {
    company.posts = feedOf(blocId, count, 3000, Date.now())
  },

  /** All logins end, as when the user logs in on another phone. */
  logOut: company => company.tokens.clear(),
}
