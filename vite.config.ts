import vue from '@vitejs/plugin-vue'
import { defineConfig } from 'vite'
import { alias } from './scripts/alias.mjs'

export default defineConfig({
  plugins: [vue({ template: { compilerOptions: { isCustomElement: () => false } } })],
  resolve: { alias },
  // Phones in the field run web views of several years ago. The native shells name the same oldest versions.
  build: {
    target: ['es2022', 'chrome102', 'safari16'],
    // Ionic's modules only define things. Told so, the bundler leaves out the components that no page uses.
    rolldownOptions: {
      treeshake: { moduleSideEffects: [{ test: /@ionic\/core\/.*\.js$/, sideEffects: false }] },
    },
  },
  worker: { format: 'es' },
  // The SQLite package finds its .wasm file beside its own module.
  optimizeDeps: { exclude: ['@sqlite.org/sqlite-wasm'] },
})
