import { ErroSQL, falhaAoAbrir, type Motor, type Resultado } from './contrato'
import type { Chamada, Resposta } from './operario'

type SemId<T> = T extends unknown ? Omit<T, 'id'> : never

/** SQLite in a worker of this tab: the page stays free while it writes. */
export function criaMotorNavegador(): Motor {
  // Else a browser short of space may empty the files, unsent orders and all.
  navigator.storage?.persist?.().catch(() => {})
  const operario = new Worker(new URL('./operario.ts', import.meta.url), { type: 'module' })
  const esperas = new Map<number, { resolve(valor: unknown): void; reject(erro: unknown): void }>()
  let ultima = 0
  let parada: ErroSQL | undefined

  function chama<T>(chamada: SemId<Chamada>): Promise<T> {
    return new Promise<unknown>((resolve, reject) => {
      if (parada) throw parada
      esperas.set(++ultima, { resolve, reject })
      operario.postMessage({ ...chamada, id: ultima })
    }) as Promise<T>
  }

  operario.onmessage = ({ data }: MessageEvent<Resposta>) => {
    const espera = esperas.get(data.id)
    esperas.delete(data.id)
    if (data.erro) espera?.reject(new ErroSQL(data.erro.mensagem, data.erro.codigo))
    else espera?.resolve(data.valor)
  }
  // The worker answers every failure itself; this one means that it couldn't even be loaded.
  operario.onerror = (evento) => {
    parada = falhaAoAbrir(evento)
    for (const espera of esperas.values()) espera.reject(parada)
    esperas.clear()
  }

  return {
    async abre(nome) {
      await chama({ acao: 'abre', nome })
      return {
        async lote(comandos) {
          const respostas = await chama<(Resultado | { mensagem: string; codigo: number })[]>({
            acao: 'lote',
            nome,
            comandos,
          })
          return respostas.map((resposta) =>
            'mensagem' in resposta ? new ErroSQL(resposta.mensagem, resposta.codigo) : resposta,
          )
        },
        emTransacao: () => chama({ acao: 'emTransacao', nome }),
        fecha: () => chama({ acao: 'fecha', nome }),
      }
    },
    apaga: (nome) => chama({ acao: 'apaga', nome }),
  }
}
