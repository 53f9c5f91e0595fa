/** Limits how many items have their taxes asked for at a time, over all orders together. */
import { aparelho } from '@/plataforma/aparelho'

/**
 * A request's time limit runs while it waits for the line, or on iOS for one of a few connections. On a simulated line of
 * 12 kbit/s the slowest of 24 takes 91 of its 120 s; 32 leave no time to spare.
 */
const NO_TELEFONE = 24
/** As many as a browser lets out to one server. */
const NO_NAVEGADOR = 6

let emCurso = 0
const fila: (() => void)[] = []

/** Begins `consulta` at once where there is room, else after those that came before it. */
export async function naSuaVez(consulta: () => Promise<void>): Promise<void> {
  if (emCurso < (aparelho.noTelefone ? NO_TELEFONE : NO_NAVEGADOR)) emCurso++
  else await new Promise<void>((comeca) => fila.push(comeca))
  try {
    await consulta()
  } finally {
    const proxima = fila.shift()
    if (proxima) proxima()
    else emCurso--
  }
}
