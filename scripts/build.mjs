// Makes the packages as a host loads them: Hermes bytecode, with the pictures beside it in Android's folders. The maps
// that make a phone's crash reports readable stay in a folder of their own.
import {execFile} from 'node:child_process'
import {mkdir, readFile, rename, rm, stat, writeFile} from 'node:fs/promises'
import {createRequire} from 'node:module'
import {join, relative} from 'node:path'
import {promisify} from 'node:util'

const require = createRequire(import.meta.url)
const {bundleCommand} = require('@react-native/community-cli-plugin')
const {composeSourceMaps} = require('metro-source-map')

const root = join(import.meta.dirname, '..')
const compilers = {linux: 'linux64-bin', darwin: 'osx-bin', win32: 'win64-bin'}
const hermesc = join(root, 'node_modules/hermes-compiler/hermesc', compilers[process.platform], 'hermesc')

// What React Native declares when it starts, and what libraries look for before they use it.
const known = new Set(
  `setTimeout clearTimeout setInterval clearInterval setImmediate clearImmediate requestAnimationFrame
  cancelAnimationFrame requestIdleCallback cancelIdleCallback Promise WeakRef FinalizationRegistry Node URL URLSearchParams
  XMLHttpRequest WebSocket FormData FileReader Blob AbortController AbortSignal ReadableStream btoa VirtualViewMode
  VirtualViewRenderState REACT_NAVIGATION_DEVTOOLS`.split(/\s+/),
)

/** Names that are declared nowhere would throw on the phone. */
function refuseUnknown(warnings) {
  const names = [...warnings.matchAll(/the variable "(.+?)" was not declared in (.+)/g)]
  const unknown = names.filter(([, name]) => !known.has(name)).map(([, name, place]) => `${name} in ${place}`)
  if (unknown.length > 0) throw new Error(`Declared nowhere: ${unknown.join(', ')}`)
}

const readJson = async file => JSON.parse(await readFile(file, 'utf8'))

async function build(name) {
  const folder = join(root, 'dist', name)
  const maps = join(root, 'dist/maps')
  const work = join(maps, name)
  await Promise.all([folder, work].map(old => rm(old, {recursive: true, force: true})))
  await Promise.all([folder, work].map(made => mkdir(made, {recursive: true})))
  const context = {root, reactNativePath: join(root, 'node_modules/react-native'), platforms: {android: {}}}
  await bundleCommand.func([], context, {
    entryFile: `${name}.ts`,
    platform: 'android',
    dev: false,
    minify: false,
    bundleOutput: join(work, 'bundle.js'),
    sourcemapOutput: join(work, 'bundle.map'),
    assetsDest: folder,
    resetCache: false,
  })
  const compile = ['-O', '-emit-binary', '-output-source-map', '-out', 'bytecode', 'bundle.js']
  const {stderr} = await promisify(execFile)(hermesc, compile, {cwd: work, maxBuffer: 1e8})
  refuseUnknown(stderr)
  const map = composeSourceMaps([await readJson(join(work, 'bundle.map')), await readJson(join(work, 'bytecode.map'))])
  const sources = map.sources.map(source => relative(root, source))
  await writeFile(join(maps, `${name}.map`), JSON.stringify({...map, sources}))
  await rename(join(work, 'bytecode'), join(folder, 'index.android.bundle'))
  await rm(work, {recursive: true})
}

const packages = ['main', 'hrm', 'group']
const [only] = process.argv.slice(2)

if (only) await build(only)
else {
  // Side by side, each in a process of its own. What the bundler has to say matters only when it fails.
  const run = promisify(execFile)
  await Promise.all(
    packages.map(async name => {
      await run(process.execPath, [import.meta.filename, name]).catch(({stdout, stderr}) => {
        console.error(`${name} could not be built:\n${stdout}${stderr}`)
        process.exit(1)
      })
      console.log(`${name}: ${((await stat(join(root, 'dist', name, 'index.android.bundle'))).size / 1e6).toFixed(2)} MB`)
    }),
  )
}
