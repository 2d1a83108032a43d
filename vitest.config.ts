import { defineConfig, mergeConfig } from 'vitest/config'
import app from './vite.config.ts'

export default mergeConfig(
  app,
  defineConfig({
    test: {
      globalSetup: 'test/folder.ts',
      // Nothing waits for the clock, but a busy machine may be slow.
      testTimeout: 60_000,
      hookTimeout: 60_000,
      // More would spend their time on loading the same packages.
      maxWorkers: 4,
      projects: [
        {
          extends: true,
          test: {
            name: 'app',
            environment: 'jsdom',
            include: ['src/**/*.test.ts'],
            setupFiles: 'test/setup.ts',
            isolate: false,
            server: { deps: { inline: ['vant'] } },
          },
        },
        { extends: true, test: { name: 'backend', environment: 'node', include: ['backend/**/*.test.ts'] } },
        {
          extends: true,
          test: {
            name: 'journeys',
            environment: 'node',
            include: ['journeys/*.journey.ts'],
            testTimeout: 180_000,
            maxWorkers: 3,
          },
        },
      ],
    },
  }),
)
