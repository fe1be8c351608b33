// Runs every check side by side. One that passes is a line, one that fails is shown in full.
import {spawn} from 'node:child_process'
import {join} from 'node:path'
import {stripVTControlCharacters} from 'node:util'

type Counts = {passed: number; failed: number}

// How many tests ran is said by the runners' own closing lines: "Tests: 1 failed, 84 passed, 85 total", "  12 passed (8s)".
const sumOf = (text: string, line: RegExp): number => [...text.matchAll(line)].reduce((sum, [, count]) => sum + Number(count), 0)
const jest = (text: string): Counts => ({
  passed: sumOf(text, /^Tests:.*?(\d+) passed/gm),
  failed: sumOf(text, /^Tests:.*?(\d+) failed/gm),
})
const playwright = (text: string): Counts => ({
  passed: sumOf(text, /^ +(\d+) passed/gm),
  failed: sumOf(text, /^ +(\d+) (?:failed|interrupted|did not run)/gm),
})

const steps: [name: string, command: string, countsIn?: (text: string) => Counts][] = [
  ['format', 'oxfmt --check'],
  ['types', 'tsc --noEmit'],
  ['lint', 'oxlint'],
  ['floors', 'node scripts/floors.ts'],
  ['units', 'jest', jest],
  ['stories', 'playwright test', playwright],
]

const env = {
  ...process.env,
  FORCE_COLOR: '1',
  NODE_OPTIONS: '--disable-warning=ExperimentalWarning',
}

async function run([name, command, countsIn]: (typeof steps)[number]): Promise<Counts> {
  const began = Date.now()
  const [program = '', ...parameters] = command.split(' ')
  const child = spawn(program, parameters, {
    cwd: join(import.meta.dirname, '..'),
    stdio: ['ignore', 'pipe', 'pipe'],
    env,
  })
  let output = ''
  for (const stream of [child.stdout, child.stderr]) stream.setEncoding('utf8').on('data', text => (output += text))
  const done = await new Promise<boolean>(resolve => {
    child.on('error', error => {
      output += error
      resolve(false)
    })
    child.on('close', status => resolve(status === 0))
  })

  const plain = stripVTControlCharacters(output)
  const {passed, failed} = countsIn?.(plain) ?? {passed: 0, failed: 0}
  const result = countsIn ? `${passed} passed, ` : ''
  console.log(`${done ? '✓' : '✗'} ${name}: ${result}${((Date.now() - began) / 1000).toFixed(1)} s`)
  if (!done) console.log(`\n${process.stdout.isTTY ? output : plain}`)
  // A check that fails without a test of its own is a failure too.
  return {passed, failed: done ? failed : Math.max(failed, 1)}
}

const counts = await Promise.all(steps.map(run))
const total = (kind: keyof Counts) => counts.reduce((sum, count) => sum + count[kind], 0)
console.log(`\n${total('passed')} passed, ${total('failed')} failed`)
process.exitCode = total('failed') > 0 ? 1 : 0
