// Builds the packages for the trial phone once, so that a server can start with them at once.
import {mkdir, readdir, rename, stat, utimes} from 'node:fs/promises'
import {createRequire} from 'node:module'
import {join} from 'node:path'

const root = join(import.meta.dirname, '..')
const output = join(root, 'dist/trial')
const packages = ['main', 'hrm', 'group']
const sources = [
  'src',
  'deployment',
  'main.ts',
  'hrm.ts',
  'group.ts',
  'package-lock.json',
  'babel.config.cjs',
  'metro.config.cjs',
]

async function changedAt(path: string): Promise<number> {
  const entry = await stat(path).catch(() => undefined)
  if (!entry?.isDirectory()) return entry?.mtimeMs ?? 0
  return Math.max(0, ...(await Promise.all((await readdir(path)).map(name => changedAt(join(path, name))))))
}

/** Builds what is older than its sources. */
export async function buildForTrial(): Promise<void> {
  const newest = Math.max(...(await Promise.all(sources.map(name => changedAt(join(root, name))))))
  const old = []
  for (const name of packages) if ((await changedAt(join(output, `${name}.js`))) < newest) old.push(name)
  if (old.length === 0) return
  await mkdir(output, {recursive: true})
  process.env.NODE_ENV = 'production'
  const Metro = createRequire(import.meta.url)('metro')
  const config = await Metro.loadConfig({config: join(root, 'metro.config.cjs')})
  const quiet = {...config, reporter: {update() {}}}
  for (const name of old) {
    const began = new Date()
    const bundleOut = join(output, `${name}.${process.pid}.js`)
    await Metro.runBuild(quiet, {entry: `${name}.ts`, platform: 'web', dev: false, minify: true, bundleOut})
    // What changed during the build may be missing from it. And a server may be reading the bundle before it.
    await utimes(bundleOut, began, began)
    await rename(bundleOut, join(output, `${name}.js`))
  }
}

if (import.meta.main) await buildForTrial()
