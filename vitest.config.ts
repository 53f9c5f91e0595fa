import { mergeConfig } from 'vite'
import { defineConfig } from 'vitest/config'
import vite from './vite.config.ts'

export default mergeConfig(
  vite,
  defineConfig({
    test: {
      include: ['src/**/*.test.ts', 'servidor/**/*.test.ts'],
      environment: 'node',
      // Dates without a zone are Brazilian local time everywhere in the app.
      env: { TZ: 'America/Sao_Paulo' },
      testTimeout: 20_000,
      hookTimeout: 20_000,
      // The log speaks where a test fails.
      silent: 'passed-only',
      // On a busy machine a second is soon over.
      expect: { poll: { timeout: 15_000 } },
    },
  }),
)
