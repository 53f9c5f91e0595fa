import { mergeConfig } from 'vite'
import { defineConfig } from 'vitest/config'
import vite from './vite.config.ts'

export default mergeConfig(
  vite,
  defineConfig({
    test: {
      include: ['testes/jornadas/**/*.test.ts'],
      globalSetup: ['testes/jornadas/preparo.ts'],
      setupFiles: ['testes/jornadas/aoFalhar.ts'],
      environment: 'node',
      env: { TZ: 'America/Sao_Paulo' },
      testTimeout: 120_000,
      hookTimeout: 120_000,
      // As long as the pages are waited for.
      expect: { poll: { timeout: 45_000 } },
      maxWorkers: 4,
    },
  }),
)
