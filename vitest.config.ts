import { defineConfig, mergeConfig } from 'vitest/config'
import app from './vite.config.ts'

export default mergeConfig(
  app,
  defineConfig({
    test: {
      // Nothing waits for the clock, but a busy machine may be slow.
      testTimeout: 60_000,
      hookTimeout: 60_000,
      projects: [
        {
          extends: true,
          test: {
            name: 'app',
            environment: 'jsdom',
            include: ['src/**/*.test.ts'],
            setupFiles: 'test/setup.ts',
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
          },
        },
      ],
    },
  }),
)
