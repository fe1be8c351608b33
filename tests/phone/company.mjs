// The company's servers alone, for tests that run without a browser. Says where they are.
import {start} from '../../trial/serve.ts'

console.log((await start({ready: true})).url)
