import { mergeConfig } from 'vite'
import { defineConfig } from 'vitest/config'
import vite from './vite.config.ts'

export default mergeConfig(
  vite,
  defineConfig({
    test: {
      include: ['testes/webkit/**/*.test.ts'],
      environment: 'node',
      env: { TZ: 'America/Sao_Paulo' },
      // WebKit draws without a graphics card here: on a busy machine that takes many times as long.
      testTimeout: 480_000,
      hookTimeout: 120_000,
      expect: { poll: { timeout: 60_000 } },
    },
  }),
)
