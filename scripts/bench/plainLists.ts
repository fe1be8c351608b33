// The main package once more, with plain lists of the same rows: what would they cost where nobody has cared for them?
import {createRequire} from 'node:module'
import {join} from 'node:path'

const root = join(import.meta.dirname, '../..')

/** The built package. */
export const plainLists = join(root, 'dist/trial/plainLists.js')

export async function buildWithPlainLists(): Promise<void> {
  const Metro = createRequire(import.meta.url)('metro')
  const config = await Metro.loadConfig({config: join(root, 'metro.config.cjs')})
  const {resolveRequest} = config.resolver
  config.resolver.resolveRequest = (context: {originModulePath: string}, name: string, platform: string) =>
    name.endsWith('/List') && context.originModulePath.startsWith(join(root, 'src'))
      ? {type: 'sourceFile', filePath: join(import.meta.dirname, 'PlainList.tsx')}
      : resolveRequest(context, name, platform)
  const quiet = {...config, reporter: {update() {}}}
  await Metro.runBuild(quiet, {entry: 'main.ts', platform: 'web', dev: false, minify: true, bundleOut: plainLists})
}
