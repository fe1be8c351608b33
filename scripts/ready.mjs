// Installs what a fresh machine lacks: packages, a browser, Chinese fonts. Plain JavaScript, since it runs on any Node.
import {spawnSync} from 'node:child_process'
import {existsSync, statSync} from 'node:fs'
import {join} from 'node:path'

const root = join(import.meta.dirname ?? new URL('.', import.meta.url).pathname, '..')

const run = (command, args) => {
  const {status} = spawnSync(command, args, {cwd: root, stdio: ['ignore', 'inherit', 'inherit']})
  if (status !== 0) {
    console.error(`This failed: ${command} ${args.join(' ')}`)
    process.exit(1)
  }
}

const changed = file => (existsSync(join(root, file)) ? statSync(join(root, file)).mtimeMs : 0)

if (changed('node_modules/.package-lock.json') < changed('package-lock.json')) {
  run('npm', ['ci', '--no-audit', '--no-fund'])
}

const found = name => spawnSync('sh', ['-c', `command -v ${name}`]).status === 0
const browser = process.env.CHROMIUM ? existsSync(process.env.CHROMIUM) : found('chromium')
const fonts = spawnSync('sh', ['-c', 'fc-list :lang=zh | grep -q .']).status === 0

if (!browser || !fonts) {
  const packages = ['chromium', 'fonts-noto-cjk']
  if (process.getuid?.() === 0 && found('apt-get')) {
    run('apt-get', ['update', '-qq'])
    run('apt-get', ['install', '-y', '-qq', '--no-install-recommends', ...packages])
  } else {
    console.error(`The trial's tests need Chromium on the PATH (or in CHROMIUM) and a Chinese font: ${packages.join(', ')}.`)
    process.exit(1)
  }
}
