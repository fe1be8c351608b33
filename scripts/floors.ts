// Names what breaks the order of the house: imports that run up a floor or across to another sub-app, hosts or keys that
// stand outside deployment/, colours without a name, and pictures that phones take for one.
import {globSync, readFileSync} from 'node:fs'
import {join} from 'node:path'

const floors = [
  ['main', 'hrm', 'group'],
  ['src/Circle', 'src/WorkApproval', 'src/WorkReport', 'src/CustomerServer', 'src/Customer', 'src/Group'],
  ['src/form'],
  ['src/chat', 'src/people', 'src/comments'],
  ['src/office'],
  ['src/files'],
  ['src/hostpage'],
  ['src/ui'],
  ['src/http'],
  ['src/device'],
  ['src/tasks'],
  ['src/text'],
  ['deployment'],
]

const imported = /\b(?:from|import|require\()\s*\(?'(\.[^']*)'/g
const belongsToDeployment = [/\b(?:https?|wss?):\/\/[\w-]+\.[\w.-]+/, /\bMII[\w+/]{30,}/, /\b[\da-f]{32,}\b/i]

const colour = /['" ]#[\da-f]{3,8}\b|\brgba?\(/i

const inside = (path: string) => (folder: string) => path === folder || path.startsWith(`${folder}/`)
const floorOf = (path: string): number => floors.findIndex(folders => folders.some(inside(path)))
const folderOf = (path: string): string | undefined => floors.flat().find(inside(path))

function faultsOf(file: string): string[] {
  const own = file.replace(/\.tsx?$/, '')
  const lines = readFileSync(join(import.meta.dirname, '..', file), 'utf8').split('\n')
  if (floorOf(own) < 0) return [`${file} stands on no floor`]
  const isTest = own.endsWith('.test')
  const named = (line: number, fault: string) => `${file}:${line + 1} ${fault}`

  const imports = lines.flatMap((text, line) =>
    [...text.matchAll(imported)].flatMap(([, name = '']) => {
      const target = join(own, '..', name)
      const isHelper = isTest && target.startsWith('tests/')
      const allowed = isHelper || folderOf(target) === folderOf(own) || floorOf(target) > floorOf(own)
      return allowed ? [] : [named(line, `must not import ${target}`)]
    }),
  )
  if (isTest || file.startsWith('deployment/')) return imports
  return lines
    .flatMap((text, line) => {
      const found = belongsToDeployment.map(kind => text.match(kind)?.[0]).find(Boolean)
      if (found) return [named(line, `holds ${found}, which belongs in deployment/`)]
      return file !== 'src/ui/colours.ts' && colour.test(text) ? [named(line, 'holds a colour, which belongs in ui/colours')] : []
    })
    .concat(imports)
}

const find = (files: string[]): string[] => globSync(files, {cwd: join(import.meta.dirname, '..')})

/** Android's packages keep pictures under names without capitals and hyphens, where the last one takes the other's place. */
const pictures = Map.groupBy(find(['src/**/*.{png,jpg}']), file => file.toLowerCase().replaceAll('-', ''))
const takenForOne = [...pictures.values()]
  .filter(files => files.length > 1)
  .map(files => `${files.join(' and ')} are one picture on phones`)

const faults = find(['*.ts', 'src/**/*.{ts,tsx}', 'deployment/**/*.ts'])
  .filter(file => !file.endsWith('.config.ts'))
  .flatMap(faultsOf)
  .concat(takenForOne)
console.log(faults.join('\n') || 'Every import runs down.')
process.exitCode = faults.length > 0 ? 1 : 0
