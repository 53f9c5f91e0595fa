import { Log } from '@/base/log/Log'
import { criaLista, type Lista } from '@/componentes/lista/Lista'

/** A list of what the ERP sent. A failed read is logged and empties it: older rows would pass for those asked for. */
export function criaConsulta<T extends object>(busca: () => Promise<T[]>): Lista<T> {
  return criaLista({
    async busca() {
      try {
        return await busca()
      } catch (erro) {
        Log.error(erro)
        return []
      }
    },
  })
}
