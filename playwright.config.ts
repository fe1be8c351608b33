import {defineConfig} from '@playwright/test'
import {availableParallelism} from 'node:os'
import {chromiumPath} from './scripts/chromium'

export default defineConfig({
  testDir: 'tests',
  testMatch: '**/*.story.ts',
  globalSetup: './tests/setup.ts',
  // People wait more than they work, but on a small machine four of them would wait for each other.
  workers: Math.min(4, availableParallelism()),
  fullyParallel: true,
  // On a busy machine each step may take seconds.
  timeout: 120_000,
  expect: {timeout: 30_000},
  reporter: process.env.CI ? 'line' : 'list',
  use: {
    screenshot: 'only-on-failure',
    launchOptions: {
      executablePath: chromiumPath,
      args: ['--disable-gpu', '--disable-background-networking', '--no-first-run'],
    },
  },
})
