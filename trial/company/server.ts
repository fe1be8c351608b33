import type {FastifyInstance, FastifyReply, FastifyRequest} from 'fastify'
import {applications} from './applications/service.ts'
import {approvals} from './approvals/service.ts'
import {connect, cutLines} from './chats/lines.ts'
import {chats} from './chats/service.ts'
import {circle} from './circle/service.ts'
import {issueTicket, issueToken, newCompany} from './company.ts'
import {me, personBy} from './directory/people.ts'
import {directory} from './directory/service.ts'
import {userInfoOf} from './directory/users.ts'
import {groups} from './groups/service.ts'
import {reports} from './reports/service.ts'
import {LOGIN_LOST, Refusal, Reply, type Act, type Calls, type Handler, type Service, type WebPage} from './service.ts'
import {keep, read, uploads} from './storage.ts'
import {teams} from './teams/service.ts'

/** The folders that answer the app. A call or an act that two of them define stops the start. */
const services: Service[] = [directory, {calls: uploads}, circle, approvals, groups, teams, reports, chats, applications]

function joined<Entry>(tables: (Record<string, Entry> | undefined)[]): Record<string, Entry> {
  const all = tables.flatMap(table => Object.entries(table ?? {}))
  const names = all.map(([name]) => name)
  const twice = names.find((name, at) => names.indexOf(name) !== at)
  if (twice) throw new Error(`defined twice: ${twice}`)
  return Object.fromEntries(all)
}

const calls = joined<Handler>(services.map(service => service.calls))
const openCalls: Calls = joined<Handler>(services.map(service => service.openCalls))
const acts = joined<Act>(services.map(service => service.acts))
const pages = joined<WebPage>(services.map(service => service.pages))

type Trouble = {path: string; times: number; status?: number; code?: number; delay?: number; drop?: boolean}
type Recorded = {method: string; path: string; query: object; headers: object; body: unknown; status: number}

/**
 * Which of the company's servers an address means, and the path there. The development feed server has the circle's
 * calls alone, without their prefix; uploads are permitted by the login server beside it.
 */
const prefixes: [prefix: string, path: (path: string) => string][] = [
  ['/development-login', path => (path.startsWith('/file/') || path.startsWith('/oauth2-yq/') ? path : '/unknown')],
  ['/development', path => (/^\/(file|im-circle)\//.test(path) ? '/unknown' : path.replace(/^\/circle\//, '/im-circle/circle/'))],
  ['/im-circle/api', path => path],
  ['/api', path => path],
]

/** A browser asks one host for six things at once. By this machine's other name the storage keeps no call waiting. */
const otherNames: Record<string, string> = {localhost: '127.0.0.1', '127.0.0.1': 'localhost'}

const sent = new WeakMap<object, string>()

/** For Fastify's `rewriteUrl`. Remembers the path as the app sent it. */
export function serverPath(request: object & {url?: string}): string {
  const url = request.url ?? '/'
  for (const [prefix, path] of prefixes) {
    if (!url.startsWith(`${prefix}/`)) continue
    const rest = url.slice(prefix.length)
    sent.set(request, rest)
    return path(rest)
  }
  return url
}

export function serveCompany(app: FastifyInstance): void {
  let company = newCompany()
  let recorded: Recorded[] = []
  let troubles: Trouble[] = []

  const originOf = (request: FastifyRequest): string => `http://${request.headers.host}`

  /** The trouble that somebody has asked for on this path, if any is left. */
  function troubleFor(path: string): Trouble | undefined {
    const trouble = troubles.find(one => path.includes(one.path) && one.times > 0)
    if (trouble) trouble.times -= 1
    return trouble
  }

  async function answer(request: FastifyRequest, reply: FastifyReply, handler: Handler, open: boolean): Promise<unknown> {
    const path = (sent.get(request.raw) ?? request.url).split('?')[0]!
    const entry: Recorded = {
      method: request.method,
      path,
      query: request.query as object,
      headers: request.headers,
      body: request.body,
      status: 200,
    }
    recorded.push(entry)
    const trouble = troubleFor(path)
    if (trouble?.delay) await new Promise(resolve => setTimeout(resolve, trouble.delay))
    if (trouble?.drop) {
      entry.status = 0
      // Browsers ask again by themselves unless an answer has begun.
      reply.hijack()
      reply.raw.writeHead(200, {'content-length': '1000'})
      reply.raw.write(' ', () => request.raw.socket.destroy())
      return undefined
    }
    if (trouble?.status) {
      entry.status = trouble.status
      return reply.code(trouble.status).send({code: trouble.status, message: '服务器开小差了'})
    }
    if (trouble?.code) return {code: trouble.code, message: '服务暂不可用', data: null}

    const user = company.tokens.get(String(request.headers.authorization ?? '').replace('Bearer ', ''))
    if (!user && !open) return {code: LOGIN_LOST, message: '登录已失效，请重新登录', data: null}
    try {
      const data = await handler({
        company,
        user: user ?? me,
        query: request.query as Record<string, string>,
        body: request.body,
        path: request.params as Record<string, string>,
        origin: originOf(request),
      })
      return data instanceof Reply ? data.envelope : {code: 10200, message: '操作成功', data: data ?? null}
    } catch (error) {
      if (error instanceof Refusal) return {code: error.code, message: error.message, data: null}
      throw error
    }
  }

  for (const [table, open] of [
    [calls, false],
    [openCalls, true],
  ] as const) {
    for (const [call, handler] of Object.entries(table)) {
      const [method = '', url = ''] = call.split(' ')
      app.route({method, url, handler: (request, reply) => answer(request, reply, handler, open)})
    }
  }

  app.post('/storage/bucket', async (request, reply) => {
    const fields: Record<string, string> = {}
    let data: Buffer = Buffer.alloc(0)
    let last = ''
    for await (const part of request.parts()) {
      last = part.fieldname
      if (part.type === 'file') data = await part.toBuffer()
      else fields[part.fieldname] = String(part.value)
    }
    const upload: Handler = () => keep(company, {fields, last, data}, originOf(request)).then(body => new Reply(body))
    return answer(Object.assign(request, {body: {...fields, file: data.length}}), reply, upload, true)
  })

  app.get<{Params: {'*': string}; Querystring: Record<string, string>}>('/storage/*', async (request, reply) => {
    reply.header('access-control-allow-origin', '*')
    const other = request.headers['sec-fetch-site'] === 'same-origin' && otherNames[request.hostname]
    if (other) return reply.redirect(`http://${request.host.replace(request.hostname, other)}${request.url}`)
    const file = await read(company, request.params['*'], request.query['x-oss-process'] ?? '')
    if (!file) return reply.code(404).send()
    reply.type(file.type).header('cache-control', 'max-age=3600').header('accept-ranges', 'bytes')
    // Without parts of a film a player can only begin anew.
    const [, from, to] = /^bytes=(\d+)-(\d*)$/.exec(request.headers.range ?? '') ?? []
    if (!from) return reply.send(file.data)
    const {length} = file.data
    const last = Math.min(length, Number(to || length) + 1) - 1
    return reply
      .code(206)
      .header('content-range', `bytes ${from}-${last}/${length}`)
      .send(file.data.subarray(Number(from), last + 1))
  })

  for (const [url, kind] of [
    ['/customer-im/ws/', 'service'],
    ['/customer-im/ws/v2/', 'recruiting'],
  ] as const) {
    app.get(url, {websocket: true}, (socket, request) => connect(company, socket, kind, originOf(request)))
  }
  // A silent line would hold the server's end for seconds.
  app.addHook('preClose', done => {
    cutLines(company, 0)
    done()
  })

  for (const [url, page] of Object.entries(pages)) {
    app.get<{Params: Record<string, string>; Querystring: Record<string, string>}>(url, async (request, reply) => {
      const {ticket = ''} = request.query
      const user = company.tickets.get(ticket)
      company.tickets.delete(ticket)
      const asked = {company, user, query: request.query, path: request.params, origin: originOf(request)}
      return reply.type('text/html').send(page(asked))
    })
  }

  app.get<{Querystring: {from?: string}}>('/trial/requests', async ({query}) => recorded.slice(Number(query.from ?? 0)))

  app.post('/trial/reset', async () => {
    company = newCompany()
    recorded = []
    troubles = []
    return {}
  })

  app.post<{Body: Partial<Trouble> & {path: string}}>('/trial/trouble', async ({body}) => {
    troubles.push({times: 1, ...body})
    return {}
  })

  app.post<{Body: {as?: string; does: string}}>('/trial/act', async (request, reply) => {
    const act = acts[request.body.does]
    if (!act) return reply.code(400).send({error: `nobody knows how to: ${request.body.does}`})
    return act(company, personBy(request.body.as ?? '') ?? company.people[1]!, request.body) ?? {}
  })

  /** What the host knows of a logged-in user, to put into a launch event. */
  app.get<{Querystring: {user?: string; ticket?: string}}>('/trial/session', async request => {
    const person = personBy(request.query.user ?? '') ?? me
    return {
      token: issueToken(company, person),
      ticket: issueTicket(company, person),
      userInfo: userInfoOf(person, originOf(request)),
      blocId: person.blocId,
    }
  })
}
