/** The company's visit routes, and the customers that they name for today. */
import { startOfWeek } from 'date-fns'
import { Log } from '@/base/log/Log'
import { Data } from '@/base/utils/Data'
import { BaseDados } from '@/dados/db/BaseDados'
import { BaseDadosFiltro } from '@/dados/db/BaseDadosFiltro'
import { ModelFactory } from '@/dados/db/ModelFactory'
import type { Rota as RegistroRota } from '@/dados/model/atividades'
import { emOrdem } from '@/dados/model/ModeloDe'
import type { RotaModel } from '@/dados/model/RotaModel'
import { relogio } from '@/plataforma/relogio'

export const Rota = {
  /** Local ids, route by route in visiting order; a customer on two routes comes twice. */
  async buscaClientesHoje(): Promise<number[]> {
    const hoje = relogio.agora()
    const doDia = await BaseDados.buscar('Rota', { diaSemana: hoje.getDay() })
    const rotas = doDia.filter((rota) => isSemanaDaRota(rota, hoje)).map(({ idRota }) => idRota)
    if (!rotas.length) return []
    const itens = await BaseDados.buscar('RotaItem', BaseDadosFiltro.create().addFiltroEm('id_Rota', rotas))
    return rotas.flatMap((idRota) => {
      // The stop of a customer who isn't on the phone has no id.
      const paradas = itens.filter((item) => item.idRota === idRota && item.idCliente)
      return emOrdem(paradas, 'sequencia').map(({ idCliente }) => idCliente)
    })
  },

  /** An empty model when there is no such route. */
  async busca(idRota: number): Promise<RotaModel> {
    try {
      return ModelFactory.create('Rota', await BaseDados.buscarPrimeiro('Rota', { idRota }))
    } catch (erro) {
      Log.error(erro)
      throw erro
    }
  },
}

/** The week of the start date is week 0, also where the route's weekday in it had passed by then. */
function isSemanaDaRota({ periodicidade, dataInicioRota }: RegistroRota, hoje: Date): boolean {
  if (!periodicidade || !dataInicioRota || Data.isDataMaiorDataAtual(dataInicioRota, hoje)) return false
  return Data.diferencaSemanas(startOfWeek(dataInicioRota), startOfWeek(hoje)) % periodicidade === 0
}
