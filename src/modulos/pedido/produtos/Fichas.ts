/**
 * The products that the product browser has looked at, by id. Each is read once for the life of the screen, so no
 * search, scrolling or late answer can replace what the representative has set on it.
 */
import { Log } from '@/base/log/Log'
import { Falha } from '@/base/utils/Falha'
import type { Contexto } from './configuracoesBrowser'
import { type Ficha, leFichas } from './leFichas'
import type { VendasRepetidas } from './precoInicial'

export type Fichas = ReturnType<typeof criaFichas>

const SEM_PRECO = 'Não foi possível carregar o preço do produto!'

/** `aoLer` gets each product once, in the order in which they were asked for. */
export function criaFichas(contexto: Contexto, vendas: VendasRepetidas, aoLer: (lidas: Ficha[]) => void) {
  const lidas = contexto.pedido.observa(new Map<number, Ficha>())
  /** The products of the next read: one object a request, so that a row can cancel its own and no other. */
  const pedidas = new Set<{ idProduto: number }>()
  let proxima: Promise<void> | undefined
  let anterior: Promise<unknown> = Promise.resolve()

  /** One read at a time: what is asked for meanwhile travels together in the next. */
  function agenda(): Promise<void> {
    if (!proxima) {
      proxima = anterior.then(le)
      anterior = proxima.catch(Log.error)
    }
    return proxima
  }

  async function le(): Promise<void> {
    const ids = [...new Set([...pedidas].map(({ idProduto }) => idProduto))].filter((id) => !lidas.has(id))
    pedidas.clear()
    proxima = undefined
    if (!ids.length) return
    for (const ficha of await leFichas(ids, vendas, contexto)) lidas.set(ficha.produto.idProduto, ficha)
    aoLer(ids.flatMap((id) => lidas.get(id) ?? []))
  }

  async function carrega(ids: readonly number[]): Promise<Ficha[]> {
    const faltam = ids.filter((id) => !lidas.has(id))
    for (const idProduto of faltam) pedidas.add({ idProduto })
    if (faltam.length) await agenda()
    return ids.flatMap((id) => lidas.get(id) ?? [])
  }

  return {
    /** Absent until it was read. */
    get: (idProduto: number): Ficha | undefined => lidas.get(idProduto),
    todas: (): Ficha[] => [...lidas.values()],
    carrega,

    /** After a failed read it tries anew. */
    async busca(idProduto: number): Promise<Ficha> {
      const [ficha] = await carrega([idProduto]).catch((erro) => Promise.reject(new Falha(SEM_PRECO, erro)))
      if (!ficha) throw new Falha(SEM_PRECO)
      return ficha
    },

    /**
     * Asks for the product of a row that came into sight. Returns a cancel function, so a row scrolled past isn't read.
     */
    exibe(idProduto: number): () => void {
      const pedida = { idProduto }
      if (!lidas.has(idProduto)) {
        pedidas.add(pedida)
        void agenda()
      }
      return () => void pedidas.delete(pedida)
    },
  }
}
