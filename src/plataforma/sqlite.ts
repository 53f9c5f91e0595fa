import type { Motor } from './sqlite-wasm/contrato'

export * from './sqlite-wasm/contrato'

/** In a browser: a worker on the private file system. Under Node, for tests: in memory. */
export const sqlite: Motor = {
  abre: async (nome) => (await padrao()).abre(nome),
  apaga: async (nome) => (await padrao()).apaga(nome),
}

let motor: Promise<Motor> | undefined

function padrao(): Promise<Motor> {
  motor ??= import.meta.env.SSR
    ? import('./sqlite-wasm/memoria').then((modulo) => modulo.criaMotorMemoria())
    : import('./sqlite-wasm/navegador').then((modulo) => modulo.criaMotorNavegador())
  return motor
}
