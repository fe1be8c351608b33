// Installs what a fresh machine lacks: packages, a browser, Chinese fonts. Plain JavaScript, since it runs on any Node.
import {spawnSync} from 'node:child_process'
import {existsSync, readFileSync} from 'node:fs'
import {dirname, join} from 'node:path'
import {fileURLToPath} from 'node:url'

const root = join(dirname(fileURLToPath(import.meta.url)), '..')

const run = (command, args) => {
  console.log(`> ${command} ${args.join(' ')}`)
  const {status} = spawnSync(command, args, {cwd: root, stdio: ['ignore', 'inherit', 'inherit']})
  if (status !== 0) {
    console.error(`This failed: ${command} ${args.join(' ')}`)
    process.exit(1)
  }
}

const packagesIn = file => (existsSync(join(root, file)) ? JSON.parse(readFileSync(join(root, file), 'utf8')).packages : {})

// Dates tell nothing here: npm and git both write these files when nothing has changed.
const installed = packagesIn('node_modules/.package-lock.json')
const missing = Object.entries(packagesIn('package-lock.json')).some(
  ([path, {version, optional, devOptional}]) => path && !optional && !devOptional && installed[path]?.version !== version,
)
if (missing) run('npm', ['ci', '--no-audit', '--no-fund', '--loglevel=error'])

const answers = command => spawnSync('sh', ['-c', command]).status === 0
const browser = process.env.CHROMIUM ? existsSync(process.env.CHROMIUM) : answers('command -v chromium')
const fonts = process.platform !== 'linux' || answers('fc-list :lang=zh | grep -q .')

if (!browser || !fonts) {
  const packages = ['chromium', 'fonts-noto-cjk']
  if (process.getuid?.() === 0 && answers('command -v apt-get')) {
    run('apt-get', ['update', '-qq'])
    run('apt-get', ['install', '-y', '-qq', '--no-install-recommends', ...packages])
  } else {
    console.error(`Stories and benchmarks need Chromium (on the PATH, or its path in CHROMIUM) and Chinese fonts.
On Debian: sudo apt-get install ${packages.join(' ')}`)
  }
}
