/** The markers of one screen's customers, and their legend. */
import { bookmarkOutline } from 'ionicons/icons'
import { dialogos } from '@/base/mensagem/dialogos'
import type { OpcaoMenu } from '@/componentes/MenuOpcoes.vue'
import { ClienteMarcador, type ClienteMarcavel } from '@/modulos/cliente/ClienteMarcador'
import Legenda from './cliente-marcador.vue'

/** The customers that a tablet draws before it is scrolled. */
export const PRIMEIRAS = 30

export function criaMarcadores() {
  const configuracoes = ClienteMarcador.loadConfiguracoesMarcadores()
  const aEspera: ClienteMarcavel[] = []

  async function carrega(clientes: readonly ClienteMarcavel[]): Promise<void> {
    await ClienteMarcador.loadMarcadores(clientes, await configuracoes)
  }

  async function consultaMarcador(): Promise<void> {
    await dialogos.abre({ componente: Legenda, propriedades: await configuracoes, botoes: [{ texto: 'OK' }] })
  }

  return {
    carrega,

    /** For a list's hook of that name: rows that are drawn together are read together. */
    onRenderItem(cliente: ClienteMarcavel): void {
      if (cliente.marcadorClienteBloqueado !== undefined) return
      if (aEspera.push(cliente) === 1) setTimeout(() => carrega(aEspera.splice(0)))
    },

    /** The entry of the screen's option menu. */
    legenda: { texto: 'Consulta Legendas', icone: bookmarkOutline, acao: consultaMarcador } satisfies OpcaoMenu,
  }
}
