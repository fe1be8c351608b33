import multipart from '@fastify/multipart'
import websocket from '@fastify/websocket'
import Fastify from 'fastify'
import {existsSync} from 'node:fs'
import {readFile} from 'node:fs/promises'
import http, {type IncomingMessage, type RequestListener} from 'node:http'
import {createRequire, stripTypeScriptTypes} from 'node:module'
import type {AddressInfo} from 'node:net'
import {extname, join, normalize} from 'node:path'
import {buildForTrial} from './bundles.ts'
import {serveCompany, serverPath} from './company/server.ts'
import {webPage} from './company/service.ts'

const root = join(import.meta.dirname, '..')
const phone = join(import.meta.dirname, 'phone')
const types: Record<string, string> = {
  '.html': 'text/html',
  '.css': 'text/css',
  '.ts': 'text/javascript',
  '.js': 'text/javascript',
  '.png': 'image/png',
  '.svg': 'image/svg+xml',
  '.jpg': 'image/jpeg',
}

const bundleOf = (name: string, ready: boolean): string => (ready ? `/ready/${name}.js` : `/${name}.bundle?platform=web&dev=true`)

/** Lists draw their further rows when the browser is idle. On a busy machine it may not be for a minute. */
const idleSoon = `const idle = window.requestIdleCallback
window.requestIdleCallback = then => idle(then, {timeout: 300})`

/** A package's page: the host's object is there before the package loads. */
const frame = (name: string, ready: boolean): string => `<!doctype html><html lang="zh"><meta charset="utf-8">
<meta name="viewport" content="width=device-width"><link rel="icon" href="data:,">
<style>html,body{height:100%;touch-action:pan-x pan-y;margin:0;overflow:hidden;background:transparent;font-family:"Noto Sans CJK SC","Noto Sans SC",sans-serif}
input:focus,textarea:focus{outline:0}
input{min-width:0}
textarea{field-sizing:content}
.page{position:absolute;inset:0;display:flex;background:#fff}</style><body>
<script>{${idleSoon}}
window.trialHost = parent.trial.host(${JSON.stringify(name)})</script>
<script src="${bundleOf(name, ready)}" onerror="parent.trial.failed('${name}')"></script>
${
  ready
    ? ''
    : `<script>
const hot = new WebSocket('ws://' + location.host + '/hot')
hot.onopen = () => hot.send(JSON.stringify({type: 'register-entrypoints', entryPoints: [document.scripts[1].src]}))
hot.onmessage = ({data}) => {
  const {type, body} = JSON.parse(data)
  if (type === 'update' && !body.isInitialUpdate && body.added.length + body.modified.length + body.deleted.length) parent.location.reload()
}
</script>`
}</body></html>`

type Bundler = {
  middleware: (request: IncomingMessage, response: http.ServerResponse, next: () => void) => void
  attachHmrServer: (server: {on: (event: string, upgrade: Upgrade) => void}) => void
  end: () => void
}
type Upgrade = (request: IncomingMessage, socket: unknown, head: unknown) => void

async function startBundler(): Promise<Bundler> {
  const Metro = createRequire(import.meta.url)('metro')
  const reporter = {
    update({type, error}: {type: string; error?: Error}) {
      if (/fail|error/.test(type)) console.error(error?.message ?? type)
    },
  }
  const config = await Metro.loadConfig({config: join(root, 'metro.config.cjs')})
  return Metro.createConnectMiddleware({...config, reporter}, {watch: true})
}

/**
 * The trial on one port: the phone, the company's servers and the packages. `ready` serves packages that were built
 * before; otherwise they are built as they are asked for, and the phone reloads when they change.
 */
export async function start({port = 0, ready = false} = {}) {
  const bundler = ready ? undefined : await startBundler()
  const forBundler = /^\/(assets|symbolicate|debugger)|\.(bundle|map|delta)($|\?)/
  const app = Fastify({
    bodyLimit: 100_000_000,
    forceCloseConnections: true,
    rewriteUrl: serverPath,
    serverFactory: handler =>
      http.createServer((request, response) => {
        const next: RequestListener = handler as RequestListener
        if (bundler && forBundler.test(request.url ?? '')) {
          bundler.middleware(request, response, () => next(request, response))
        } else next(request, response)
      }),
  })
  app.addContentTypeParser('application/x-www-form-urlencoded', {parseAs: 'string'}, (_request, text, done) =>
    done(null, Object.fromEntries(new URLSearchParams(String(text)))),
  )
  await app.register(multipart, {limits: {fileSize: 500_000_000}})
  await app.register(websocket)
  serveCompany(app)

  const sendFile = async (folder: string, name: string) => {
    const path = join(folder, normalize(`/${decodeURIComponent(name)}`))
    if (!existsSync(path)) return undefined
    const text = await readFile(path)
    const type = types[extname(path)] ?? 'application/octet-stream'
    return {type, body: extname(path) === '.ts' ? stripTypeScriptTypes(String(text)) : text}
  }
  const serveFolder = (url: string, folder: string) =>
    app.get<{Params: {'*': string}}>(`${url}/*`, async (request, reply) => {
      const file = await sendFile(folder, request.params['*'])
      return file ? reply.type(file.type).send(file.body) : reply.code(404).send()
    })

  // Some applications are filled in on a web page at their server's root, which a frame in the phone shows.
  const form = webPage('填写申请', ['<p>这份申请在网页上填写。</p>'])
  app.get('/', async ({headers}, reply) =>
    reply.type('text/html').send(headers['sec-fetch-dest'] === 'iframe' ? form : await readFile(join(phone, 'index.html'))),
  )
  app.get<{Params: {name: string}}>('/frame/:name', async (request, reply) =>
    reply.type('text/html').send(frame(request.params.name, ready)),
  )
  serveFolder('/phone', phone)
  serveFolder('/icons', join(root, 'node_modules/@phosphor-icons/core/assets/fill'))
  serveFolder('/ready', join(root, 'dist/trial'))
  if (ready) serveFolder('/assets', root)

  await app.listen({port, host: process.env.HOST ?? '127.0.0.1'})
  if (bundler) {
    // The bundler's server for changes destroys every socket but its own.
    const others = app.server.listeners('upgrade') as Upgrade[]
    app.server.removeAllListeners('upgrade')
    let hot: Upgrade | undefined
    bundler.attachHmrServer({on: (_event, upgrade) => (hot = upgrade)})
    app.server.on('upgrade', (request, socket, head) => {
      if (request.url?.startsWith('/hot')) hot?.(request, socket, head)
      else others.forEach(upgrade => upgrade(request, socket, head))
    })
  }
  const {port: open} = app.server.address() as AddressInfo
  return {
    url: `http://127.0.0.1:${open}`,
    async close() {
      bundler?.end()
      await app.close()
    },
  }
}

if (import.meta.main) {
  const ready = process.argv.includes('--ready')
  if (ready) await buildForTrial()
  const {url} = await start({port: Number(process.env.PORT ?? 8080), ready})
  console.log(`The trial phone: ${url}\nThe work circle at once: ${url}/?open=circle`)
}
