import { readdirSync, readFileSync } from 'node:fs'
import { availableParallelism, totalmem } from 'node:os'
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

/** One worker for each processor and GB of memory. More than eight would mostly load the same packages again. */
const maxWorkers = Math.max(1, Math.min(8, availableParallelism(), Math.round(totalmem() / 2 ** 30)))

export default mergeConfig(
  app,
  defineConfig({
    test: {
      globalSetup: 'test/folder.ts',
      testTimeout: 180_000,
      hookTimeout: 180_000,
      maxWorkers,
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
            maxWorkers: Math.ceil(maxWorkers / 2),
            sequence: { groupOrder: 1 },
          },
        },
      ],
    },
  }),
)
