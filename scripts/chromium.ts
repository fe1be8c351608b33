import {execSync} from 'node:child_process'

/** where this machine has its browser */
export const chromiumPath = process.env.CHROMIUM ?? execSync('command -v chromium', {encoding: 'utf8'}).trim()
