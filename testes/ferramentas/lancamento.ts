import { execFile } from 'node:child_process'
import { promisify } from 'node:util'

/** `npm run build`, told nothing but where the company is. */
export function constroiLancamento(pasta: string, host: string) {
  const ambiente = { VITE_HOST_PRODUCAO_KND: host, VITE_HOST_PRODUCAO_BLV: host, VITE_PROTOCOLO_PRODUCAO: 'http' }
  return promisify(execFile)('npm', ['run', 'build', '--', '--outDir', pasta, '--emptyOutDir'], {
    env: { ...process.env, ...ambiente, NODE_ENV: 'production' },
    shell: process.platform === 'win32',
  })
}
