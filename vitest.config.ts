import { readdirSync, readFileSync } from 'node:fs'
import { defineConfig, mergeConfig } from 'vitest/config'
import app from './vite.config.ts'

const pageTests = {
  environment: 'jsdom',
  setupFiles: ['test/fresh.ts', 'test/setup.ts'],
  server: { deps: { inline: ['vant'] } },
}
/** Test files with mocks run in their own environment, so that the mocks don't affect other files. */
const mocking = readdirSync('src', { recursive: true, encoding: 'utf8' })
  .filter((file) => file.endsWith('.test.ts') && readFileSync(`src/${file}`, 'utf8').includes('vi.mock('))
  .map((file) => `src/${file}`)

export default mergeConfig(
  app,
  defineConfig({
    test: {
      globalSetup: 'test/folder.ts',
      testTimeout: 180_000,
      hookTimeout: 180_000,
      // More workers would mostly load the same packages again.
      maxWorkers: 4,
      // Limits the memory, so that all tests fit into 4 GB.
      execArgv: ['--max-old-space-size=512'],
      env: { MALLOC_ARENA_MAX: '2' },
      sequence: { setupFiles: 'list' },
      projects: [
        {
          extends: true,
          test: { ...pageTests, name: 'app', include: ['src/**/*.test.ts'], exclude: mocking, isolate: false },
        },
        { extends: true, test: { ...pageTests, name: 'mocks', include: mocking } },
        {
          extends: true,
          test: {
            name: 'backend',
            environment: 'node',
            include: ['{backend,records}/**/*.test.ts'],
            setupFiles: 'test/fresh.ts',
            isolate: false,
          },
        },
        {
          extends: true,
          test: {
            name: 'journeys',
            environment: 'node',
            include: ['journeys/*.journey.ts'],
            globalSetup: ['test/folder.ts', 'test/built.ts'],
            expect: { poll: { timeout: 30_000 } },
            // Each worker runs a browser, so these tests start after all others.
            maxWorkers: 2,
            sequence: { groupOrder: 1 },
          },
        },
      ],
    },
  }),
)
