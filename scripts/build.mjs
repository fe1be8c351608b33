// Makes the packages as a host loads them: Hermes bytecode, with the pictures beside it in Android's folders.
import {execFile} from 'node:child_process'
import {mkdir, rename, rm, stat} from 'node:fs/promises'
import {createRequire} from 'node:module'
import {join} from 'node:path'
import {promisify} from 'node:util'

const require = createRequire(import.meta.url)
const {bundleCommand} = require('@react-native/community-cli-plugin')

const root = join(import.meta.dirname, '..')
const compilers = {linux: 'linux64-bin', darwin: 'osx-bin', win32: 'win64-bin'}
const hermesc = join(root, 'node_modules/hermes-compiler/hermesc', compilers[process.platform], 'hermesc')

async function build(name) {
  const folder = join(root, 'dist', name)
  const bundle = join(folder, 'index.android.bundle')
  await rm(folder, {recursive: true, force: true})
  await mkdir(folder, {recursive: true})
  const context = {root, reactNativePath: join(root, 'node_modules/react-native'), platforms: {android: {}}}
  await bundleCommand.func([], context, {
    entryFile: `${name}.ts`,
    platform: 'android',
    dev: false,
    minify: false,
    bundleOutput: bundle,
    assetsDest: folder,
    resetCache: false,
  })
  await rename(bundle, `${bundle}.js`)
  await promisify(execFile)(hermesc, ['-O', '-emit-binary', '-w', '-out', bundle, `${bundle}.js`])
  await rm(`${bundle}.js`)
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
